import chinese from '../zh-CN.json'
import { addTexts } from '../t'

// Unit tests read the Chinese texts, as the app does by default.
addTexts(chinese)
