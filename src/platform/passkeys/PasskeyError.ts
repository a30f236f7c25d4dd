/** Why a passkey could be neither made nor used. The shell's own code knows them by the same names. */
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

/** What browsers call them. */
const NAMES: Record<string, PasskeyProblem> = {
  // Also when time is up, or when there is no passkey: a page isn't told which.
  NotAllowedError: 'cancelled',
  AbortError: 'cancelled',
  InvalidStateError: 'passkeyExists',
  SecurityError: 'wrongDomain',
  NotSupportedError: 'unsupported',
  ConstraintError: 'noScreenLock',
};

function problemOf(error: unknown): PasskeyProblem {
  const { code, name } = error as { code?: unknown; name?: string };
  return PROBLEMS.find((problem) => problem === code) ?? NAMES[name ?? ''] ?? 'other';
}

export class PasskeyError extends Error {
  readonly problem: PasskeyProblem;

  constructor(cause: unknown) {
    super(cause instanceof Error ? cause.message : String(cause), { cause });
    this.problem = problemOf(cause);
  }
}
