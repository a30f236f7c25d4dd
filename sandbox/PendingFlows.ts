import { randomBytes } from 'node:crypto';
import { refusals } from './http/refusals';

const LIFETIME_MS = 15 * 60_000;

export interface Mobile {
  /** With its plus sign: +86. */
  countryCode: string;
  number: string;
}

/** Where codes go. */
export interface Contact {
  email: string | null;
  mobile: Mobile | null;
}

type FlowKind =
  | 'captcha'
  | 'signIn'
  | 'registration'
  | 'reset'
  | 'outsideAccount'
  | 'passkeyChallenge'
  | 'passkeyProof';

/** Something that a guest has begun and a later request will finish. */
export interface PendingFlow {
  kind: FlowKind;
  /** The account that it is about; null for one that is yet to be made. */
  uid: string | null;
  contact: Contact;
  /** What the later steps of its kind need to know. */
  details: unknown;
}

/** What guests have begun. The token stands for it in the requests that follow, also for codes. */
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

  /** Refuses a token that is unknown, too old or of another kind of flow. */
  need(token: string, kind: FlowKind): PendingFlow {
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
