/** The stand-in's own error codes; those that end a session are `ApiResponseConstants`. */
export const ErrorCodes = { BAD_REQUEST: 400, NOT_FOUND: 404, CONFLICT: 409, NOT_ENOUGH_COINS: 1001 } as const;

/** Thrown by an answer: the client gets the error code, in the way of that server. */
export class Refusal extends Error {
  constructor(
    readonly errorCode: number,
    description = 'refused',
  ) {
    super(description);
  }

  toResponse(): Response {
    const { errorCode, message } = this;
    const status = errorCode >= 400 && errorCode < 600 ? errorCode : 400;
    return Response.json({ errorCode, resultCode: errorCode, errorDescription: message }, { status });
  }
}

export function refuse(errorCode: number, description?: string): never {
  throw new Refusal(errorCode, description);
}
