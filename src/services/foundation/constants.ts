export const AppConstants = {
  /** Sent with what is asked for a signed-in person as JSON. */
  JSON_HEADERS: { 'Content-Type': 'application/json' },
  HTTP_OK: 200,
  HTTP_NO_CONTENT: 204,
  HTTP_BAD_REQUEST: 400,
  HTTP_UNAUTHORIZED: 401,
  HTTP_NOT_FOUND: 404,
} as const;
