import { oneOf, orElse, record } from '@/lib/read';
import { log } from '../log';
import { isNativeShell } from '../shell';
import { answerShell, invokeShell } from '../shellChannel';

const CHANNEL = 'com.tembix/identity_check';

export interface IdentityCheck {
  readonly accessToken: string;
  /** A token ends before long; whoever still fills in papers then gets another. */
  readonly renewToken: () => Promise<string>;
  /** Such as "en". */
  readonly language: string;
}

/** The provider has screens of its own, and only a phone can show them. */
export const canCheckIdentity = isNativeShell;

const readResult = record({ status: orElse(oneOf('Approved'), null) });

let running: IdentityCheck | null = null;
let isAnswering = false;

/** What the provider tells on the way holds personal data: only that something has happened is logged. */
async function answer(method: string): Promise<unknown> {
  if (method === 'renewToken') return running?.renewToken();
  log.debug(`identity check: ${method}`);
  return null;
}

/**
 * Shows the provider's screens, which take the photos and send them off, and ends when the user
 * leaves them. Answers whether they have passed already.
 */
export async function runIdentityCheck(check: IdentityCheck): Promise<boolean> {
  running = check;
  if (!isAnswering) await answerShell(CHANNEL, answer);
  isAnswering = true;
  const { default: theme } = await import('./look.json');
  const { accessToken, language } = check;
  const result = await invokeShell(CHANNEL, 'launch', {
    accessToken,
    locale: language,
    strings: { sns_general_poweredBy: 'Tembix' },
    theme,
    debug: false,
  });
  return readResult(result).status === 'Approved';
}
