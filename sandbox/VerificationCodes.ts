import { randomInt } from 'node:crypto';
import { refusals } from './http/refusals';

const LIFETIME_MS = 5 * 60_000;
const PAUSE_MS = 60_000;
const ATTEMPTS = 5;

export interface SentCode {
  /** The e-mail address or phone number that it went to. */
  to: string;
  /** What it is good for; a code for one thing doesn't serve another. */
  purpose: string;
  code: string;
  sentAt: number;
  attempts: number;
}

/** Codes that the exchange sends by mail or phone. Here they are printed instead. */
export class VerificationCodes {
  private readonly codes = new Map<string, SentCode>();

  constructor(
    private readonly now: () => number,
    private readonly print: (line: string) => void,
  ) {}

  /** The codes that can still be used. */
  open = () => [...this.codes.values()].filter((code) => this.isOpen(code));

  send(to: string, purpose: string) {
    const last = this.codes.get(keyOf(to, purpose));
    // Also when wrong guesses have ended the last one.
    if (last && this.now() - last.sentAt < PAUSE_MS) {
      throw refusals.codeAskedTooSoon();
    }
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    this.codes.set(keyOf(to, purpose), { to, purpose, code, sentAt: this.now(), attempts: 0 });
    this.print(`Code for ${to} (${purpose}): ${code}`);
  }

  /** Refuses a wrong or old code. A right one is used up. */
  use(to: string, purpose: string, code: string) {
    this.takeAll([{ to, purpose, code }]);
  }

  /** When one of several is wrong, the others stay good for the next attempt. */
  takeAll(codes: readonly Pick<SentCode, 'to' | 'purpose' | 'code'>[]) {
    for (const { to, purpose, code } of codes) this.check(to, purpose, code);
    for (const { to, purpose } of codes) this.codes.delete(keyOf(to, purpose));
  }

  private check(to: string, purpose: string, code: string) {
    const sent = this.codes.get(keyOf(to, purpose));
    if (!sent || !this.isOpen(sent)) {
      throw refusals.codeExpired();
    }
    if (sent.code !== code) {
      sent.attempts += 1;
      throw refusals.wrongCode();
    }
  }

  private isOpen = ({ sentAt, attempts }: SentCode) =>
    this.now() - sentAt < LIFETIME_MS && attempts < ATTEMPTS;
}

const keyOf = (to: string, purpose: string) => `${purpose} ${to}`;
