import { randomBytes } from 'node:crypto';
import { refusals } from './http/refusals';

const LIFETIME_MS = 15 * 60_000;

export interface Mobile {
  /** Includes the plus sign: "+86". */
  countryCode: string;
  number: string;
}

/** Where verification codes are sent. */
export interface Contact {
  email: string | null;
  mobile: Mobile | null;
}

type FlowKind =
  | 'captcha'
  | 'signIn'
  | 'registration'
  | 'passwordReset'
  | 'thirdPartyAccount'
  | 'passkeyChallenge'
  | 'passkeyVerification';

/** Process of several requests, such as a registration or a passkey verification. */
export interface PendingFlow {
  kind: FlowKind;
  /** Account that the process is about. Null if there is none yet. */
  uid: string | null;
  contact: Contact;
  /** Data for the later steps of the process. */
  details: unknown;
}

/**
 * Unfinished processes, mostly of users who aren't signed in yet. Later requests identify a process
 * by its token, including requests for verification codes.
 */
export class PendingFlows {
  private readonly flows = new Map<string, { flow: PendingFlow; until: number }>();

  constructor(private readonly now: () => number) {}

  begin(flow: PendingFlow): string {
    const token = randomBytes(24).toString('hex');
    this.flows.set(token, { flow, until: this.now() + LIFETIME_MS });
    return token;
  }

  find(token: string): PendingFlow | null {
    const entry = this.flows.get(token);
    return entry && entry.until > this.now() ? entry.flow : null;
  }

  /** Returns the process of a token. Throws if it is unknown, expired, or of another kind. */
  findOrThrow(token: string, kind: FlowKind): PendingFlow {
    const flow = this.find(token);
    if (flow?.kind !== kind) {
      throw refusals.tookTooLong();
    }
    return flow;
  }

  end(token: string) {
    this.flows.delete(token);
  }
}

export const mobileText = ({ countryCode, number }: Mobile) => `${countryCode} ${number}`;
