/**
 * This rule of the linter reports Chinese words that are shown without the catalogs in src/texts, since readers of
 * Uyghur can't read them.
 */
const chinese = /\p{Script=Han}/u
const comparing = /^(includes|indexOf|startsWith|endsWith|split|replace|replaceAll)$/

/** Whether Chinese words may stand in a node: compared with what the back end sends, or shown to developers only. */
function mayStand(node) {
  const { parent } = node
  if (!parent) return false
  switch (parent.type) {
    case 'BinaryExpression': return /^[!=]==$/.test(parent.operator) || mayStand(parent)
    case 'SwitchCase': return parent.test === node
    case 'Property': return parent.key === node || mayStand(parent)
    case 'TSLiteralType': return true
    case 'NewExpression': return /Error$/.test(parent.callee.name) || mayStand(parent)
    case 'CallExpression': {
      const { callee, arguments: [first] } = parent
      return callee.name === 'asSent' || /(Log|^console)$/.test(callee.object?.name) || (node === first && comparing.test(callee.property?.name)) || mayStand(parent)
    }
  }
  return mayStand(parent)
}

export const chineseWords = {
  meta: { type: 'problem', schema: [], messages: { loose: 'Show it from the catalogs with t(), or write asSent() around what is compared with the back end.' } },
  create(context) {
    const check = (node, text) => { if (chinese.test(text) && !mayStand(node)) context.report({ node, messageId: 'loose' }) }
    const words = {
      Literal: node => { if (typeof node.value === 'string') check(node, node.value) },
      TemplateElement: node => check(node, node.value.raw),
    }
    const { defineTemplateBodyVisitor } = context.sourceCode.parserServices
    return defineTemplateBodyVisitor
      ? defineTemplateBodyVisitor({ ...words, VText: node => check(node, node.value), VLiteral: node => check(node, node.value) }, words)
      : words
  },
}
