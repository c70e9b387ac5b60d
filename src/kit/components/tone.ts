/** The meaning of a state's colour. Its shades are defined in src/theme/tokens.css. Blue is no state: it marks what users tap. */
export type Tone = 'waiting' | 'alarm' | 'done' | 'quiet'

/** The colour of a row, a figure or a day: that of a state, or blue, as for the user's own row. */
export type Highlight = Tone | 'accent'
