/** What a colour says; src/theme/tokens.css gives each its colours. */
export type Tone = 'action' | 'waiting' | 'alarm' | 'done' | 'quiet'
