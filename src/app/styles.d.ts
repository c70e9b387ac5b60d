/**
 * Lets TypeScript accept style sheets imported with `?font`, typed as any.
 */
declare module '*.css?font'
