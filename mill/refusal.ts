/** The reason why the mill doesn't do what it was asked; the phone shows it. */
export class Refusal extends Error {
  constructor(message: string, readonly status = 200) {
    super(message)
  }
}

export function refuse(message: string, status?: number): never {
  throw new Refusal(message, status)
}
