/** The meaning of a colour. Its shades are defined in src/theme/tokens.css. */
export type Tone = 'action' | 'waiting' | 'alarm' | 'done' | 'quiet'
