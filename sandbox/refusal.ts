/** An error response of the commerce server. The app recognises the error by its key. */
export class Refusal extends Error {
  constructor(
    readonly errorKey: string,
    message: string,
    readonly statusCode = 400,
    readonly errorParameters: (string | number)[] = [],
  ) {
    super(message);
  }

  get answer() {
    const { errorKey, message: errorMessage, errorParameters } = this;
    return { errors: [{ errorKey, errorCode: errorKey, errorMessage, errorParameters }] };
  }
}
