import { fitsMask } from '@/lib/text/fitsMask';
import { dropSavedAccounts, type SavedAccount, savedAccounts } from './savedAccounts';

/** Account as named by the exchange or typed by the user. */
interface NamedAccount {
  readonly account: string;
  readonly accountType?: string | null;
  readonly countryCode?: string | null;
}

const normalize = (text: string) => text.trim().toLowerCase();
const digits = (text: string | null | undefined) => (text ?? '').replace(/\D/g, '');
const phoneDigits = (text: string) => digits(text).replace(/^0+/, '');

function isSamePhone(saved: SavedAccount, { account, countryCode }: NamedAccount): boolean {
  const { loginAccount, loginAccountType, loginCountryCode } = saved;
  if (!loginAccount || loginAccountType === 'email' || loginAccount.includes('@')) return false;
  const number = phoneDigits(loginAccount);
  const country = digits(countryCode);
  return (
    number !== '' &&
    number === phoneDigits(account) &&
    (country === '' || country === digits(loginCountryCode))
  );
}

function matchesName(saved: SavedAccount, named: NamedAccount): boolean {
  const { account, accountType } = named;
  if (!saved.loginAccount || !account) return false;
  const isEmail =
    accountType === 'email' ||
    (accountType !== 'mobile' && (saved.loginAccountType !== 'mobile' || account.includes('@')));
  return isEmail ? normalize(saved.loginAccount) === normalize(account) : isSamePhone(saved, named);
}

/**
 * Removes the saved accounts whose password may have leaked. If the exchange has masked the name,
 * as in `139****8000`, a matching account is removed only if no other account matches.
 */
export function forgetLeakedAccounts(named: NamedAccount) {
  const leaked = savedAccounts().filter((saved) => matchesName(saved, named));
  const maskedMatches = savedAccounts().filter(
    (saved) =>
      !leaked.includes(saved) &&
      saved.loginAccount &&
      named.account &&
      fitsMask(saved.loginAccount, named.account),
  );
  const unwanted = maskedMatches.length === 1 ? [...leaked, ...maskedMatches] : leaked;
  if (unwanted.length > 0) dropSavedAccounts(unwanted);
}
