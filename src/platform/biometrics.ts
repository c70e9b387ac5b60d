import { askPhone, syscall } from './support'

/** Whether the phone can tell its owner by finger or face. */
export async function canTellOwner() {
  try {
    return await syscall(430) === true
  } catch {
    return false
  }
}

/** Lets the owner show his finger or face. False when he gives up. */
export const askForOwner = async ({ title, subtitle, cancel }: Record<'title' | 'subtitle' | 'cancel', string>) =>
  Boolean(await askPhone(431, title, subtitle, cancel))
