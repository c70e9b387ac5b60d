/** An error that refuses a request. The app shows its message to the user. */
export class Refusal extends Error {
  constructor(message: string, readonly status = 200) {
    super(message)
  }
}

export function refuse(message: string, status?: number): never {
  throw new Refusal(message, status)
}
