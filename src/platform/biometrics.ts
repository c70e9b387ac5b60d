import { askPhone, syscall } from './support'

/** Whether the phone can recognise its owner by finger or face. */
export async function canTellOwner() {
  try {
    return await syscall(430) === true
  } catch {
    return false
  }
}

/** Asks for the owner's finger or face. Returns false when the user cancels. */
export const askForOwner = async ({ title, subtitle, cancel }: Record<'title' | 'subtitle' | 'cancel', string>) =>
  Boolean(await askPhone(431, title, subtitle, cancel))
