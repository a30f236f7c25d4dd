export type GoogleSignInProblem = 'canceled' | 'providerConfigurationError' | 'other';

export class GoogleSignInError extends Error {
  constructor(
    readonly problem: GoogleSignInProblem,
    /** In the words of the service, for the user; empty when it has none. */
    readonly description = '',
  ) {
    super(`GoogleSignInException ${problem}: ${description}`);
  }
}
