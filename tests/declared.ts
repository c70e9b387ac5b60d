import { declaredPages } from '@/core'
import type { DeclaredPage } from './pages'

/** The pages of the app with the features that declare them. Runs in Vite, which resolves the app's modules. */
export const pages: DeclaredPage[] = []

const rooms = import.meta.glob(['/src/home/routes.ts', '/src/features/*/routes.ts'])
let known = 0

for (const [file, open] of Object.entries(rooms)) {
  await open()
  const fresh = declaredPages().slice(known)
  known += fresh.length
  pages.push(...fresh.map(({ path }) => ({ path, feature: file.split('/').at(-2)! })))
}
