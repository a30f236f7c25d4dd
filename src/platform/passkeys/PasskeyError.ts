/** Why a passkey couldn't be created or used. The shell's native code uses the same names. */
const PROBLEMS = [
  'cancelled',
  'timeout',
  'noPasskey',
  'passkeyExists',
  'wrongDomain',
  'unsupported',
  'noScreenLock',
  'noProvider',
  'noGoogleServices',
  'noSyncAccount',
  'other',
] as const;

export type PasskeyProblem = (typeof PROBLEMS)[number];

/** Error names in browsers. */
const PROBLEMS_BY_NAME: Record<string, PasskeyProblem> = {
  // Also reported after a timeout, or if there is no passkey: browsers don't tell a page which.
  NotAllowedError: 'cancelled',
  AbortError: 'cancelled',
  InvalidStateError: 'passkeyExists',
  SecurityError: 'wrongDomain',
  NotSupportedError: 'unsupported',
  ConstraintError: 'noScreenLock',
};

function problemOf(error: unknown): PasskeyProblem {
  const { code, name } = error as { code?: unknown; name?: string };
  return PROBLEMS.find((problem) => problem === code) ?? PROBLEMS_BY_NAME[name ?? ''] ?? 'other';
}

export class PasskeyError extends Error {
  readonly problem: PasskeyProblem;

  constructor(cause: unknown) {
    super(cause instanceof Error ? cause.message : String(cause), { cause });
    this.problem = problemOf(cause);
  }
}
