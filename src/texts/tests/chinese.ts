import chinese from '../zh-CN.json'
import { useCatalog } from '../t'

// Unit tests read the Chinese texts, as the app does by default.
useCatalog(chinese)
