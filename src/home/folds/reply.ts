import { isModuleCode, type ModuleCode } from '../moduleCodes'

const listNames = ['hiddenModuleCodes', 'hideModuleCodes', 'moduleCodes', 'moduleCodeList', 'codes', 'list']
const codeNames = ['moduleCode', 'module_code', 'code']

/**
 * Reads the codes of the folded cards from the server's reply. The shape of the reply differs between the mills.
 * Returns undefined if it has no codes.
 */
export function readFoldedCodes(reply: unknown): ModuleCode[] | undefined {
  const { data } = Object(reply)
  const list = [reply, data, Object(data).data].map(findList).find(found => found)
  return list && [...new Set(list.filter(isFolded).map(codeOf).filter(isModuleCode))]
}

const findList = (answer: unknown): unknown[] | undefined =>
  Array.isArray(answer) ? answer : listNames.map(name => Object(answer)[name]).find(Array.isArray)

/** Some replies list all cards, with `hideFlag` 0 for those that aren't folded. */
const isFolded = (item: unknown) => String(Object(item).hideFlag ?? 1) !== '0'

const codeOf = (item: unknown) =>
  String(typeof item === 'string' ? item : codeNames.map(name => Object(item)[name]).find(Boolean)).trim()
