/** Refuses a request. The phone shows the message. */
export class Refusal extends Error {
  constructor(message: string, readonly status = 200) {
    super(message)
  }
}

export function refuse(message: string, status?: number): never {
  throw new Refusal(message, status)
}
