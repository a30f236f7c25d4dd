import { oneOf, orElse, record } from '@/lib/read';
import { log } from '../log';
import { isNativeShell } from '../shell';
import { handleShellCalls, invokeShell } from '../shellChannel';

const CHANNEL = 'com.tembix/identity_check';

export interface IdentityCheck {
  readonly accessToken: string;
  /** Called when the token expires while the user is still filling in the forms. */
  readonly renewToken: () => Promise<string>;
  /** Language code, such as "en". */
  readonly language: string;
}

/** The provider's screens are available only in the native shell. */
export const canCheckIdentity = isNativeShell;

const readResult = record({ status: orElse(oneOf('Approved'), null) });

let currentCheck: IdentityCheck | null = null;
let isListening = false;

/** Logs only the names of the provider's events, because their content is personal data. */
async function onProviderCall(method: string): Promise<unknown> {
  if (method === 'renewToken') return currentCheck?.renewToken();
  log.debug(`Identity check event: ${method}`);
  return null;
}

/**
 * Opens the provider's screens, which take the photos and upload them. Resolves when the user
 * leaves them, and returns whether the user has already passed the check.
 */
export async function runIdentityCheck(check: IdentityCheck): Promise<boolean> {
  currentCheck = check;
  if (!isListening) await handleShellCalls(CHANNEL, onProviderCall);
  isListening = true;
  const { default: theme } = await import('./theme.json');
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
