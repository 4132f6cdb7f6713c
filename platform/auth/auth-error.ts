/** A refusal in the words that the SDK turns into its own codes, such as EMAIL_EXISTS. */
export class AuthError extends Error {}
