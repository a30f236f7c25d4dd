import { randomInt } from 'node:crypto';
import { refusals } from './http/refusals';

const LIFETIME_MS = 5 * 60_000;
const RESEND_DELAY_MS = 60_000;
const MAX_ATTEMPTS = 5;

export interface SentCode {
  /** Email address or phone number. */
  to: string;
  /** Purpose of the code. It isn't valid for any other. */
  purpose: string;
  code: string;
  sentAt: number;
  attempts: number;
}

/** Verification codes. A real exchange sends them by email or SMS; this one prints them. */
export class VerificationCodes {
  private readonly codes = new Map<string, SentCode>();

  constructor(
    private readonly now: () => number,
    private readonly print: (line: string) => void,
  ) {}

  /** Returns the codes that are still valid. */
  validCodes = () => [...this.codes.values()].filter((code) => this.isValid(code));

  send(to: string, purpose: string) {
    const last = this.codes.get(keyOf(to, purpose));
    // Applies even if the last code is no longer valid after too many wrong attempts.
    if (last && this.now() - last.sentAt < RESEND_DELAY_MS) {
      throw refusals.codeRequestedTooSoon();
    }
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    this.codes.set(keyOf(to, purpose), { to, purpose, code, sentAt: this.now(), attempts: 0 });
    this.print(`Code for ${to} (${purpose}): ${code}`);
  }

  /** Throws if the code is wrong or expired. A correct code can't be used again. */
  use(to: string, purpose: string, code: string) {
    this.consumeAll([{ to, purpose, code }]);
  }

  /** Uses up several codes, or none: if one is wrong, the others stay valid. */
  consumeAll(codes: readonly Pick<SentCode, 'to' | 'purpose' | 'code'>[]) {
    for (const { to, purpose, code } of codes) this.check(to, purpose, code);
    for (const { to, purpose } of codes) this.codes.delete(keyOf(to, purpose));
  }

  private check(to: string, purpose: string, code: string) {
    const sentCode = this.codes.get(keyOf(to, purpose));
    if (!sentCode || !this.isValid(sentCode)) {
      throw refusals.codeExpired();
    }
    if (sentCode.code !== code) {
      sentCode.attempts += 1;
      throw refusals.wrongCode();
    }
  }

  private isValid = ({ sentAt, attempts }: SentCode) =>
    this.now() - sentAt < LIFETIME_MS && attempts < MAX_ATTEMPTS;
}

const keyOf = (to: string, purpose: string) => `${purpose} ${to}`;
