import { dropSavedAccounts, type SavedAccount, savedAccounts } from './savedAccounts';

/** An account as the exchange or the user names it. */
interface NamedAccount {
  readonly account: string;
  readonly accountType?: string | null;
  readonly countryCode?: string | null;
}

const fold = (text: string) => text.trim().toLowerCase();
const digits = (text: string | null | undefined) => (text ?? '').replace(/\D/g, '');
const phone = (text: string) => digits(text).replace(/^0+/, '');

function isSamePhone(saved: SavedAccount, { account, countryCode }: NamedAccount): boolean {
  const { loginAccount, loginAccountType, loginCountryCode } = saved;
  if (!loginAccount || loginAccountType === 'email' || loginAccount.includes('@')) return false;
  const number = phone(loginAccount);
  const country = digits(countryCode);
  return (
    number !== '' &&
    number === phone(account) &&
    (country === '' || country === digits(loginCountryCode))
  );
}

function isNamed(saved: SavedAccount, named: NamedAccount): boolean {
  const { account, accountType } = named;
  if (!saved.loginAccount || !account) return false;
  const isEmail =
    accountType === 'email' ||
    (accountType !== 'mobile' && (saved.loginAccountType !== 'mobile' || account.includes('@')));
  return isEmail ? fold(saved.loginAccount) === fold(account) : isSamePhone(saved, named);
}

/** The exchange may hide parts of the name, each behind asterisks. */
function fitsMask(name: string, mask: string): boolean {
  const [start = '', ...parts] = mask.split('*');
  const end = parts.pop();
  if (end === undefined) return fold(name) === fold(mask);
  if (!name.startsWith(start)) return false;
  let position = start.length;
  for (const part of parts) {
    const found = name.indexOf(part, position);
    if (found === -1) return false;
    position = found + part.length;
  }
  return name.endsWith(end) && name.length - end.length >= position;
}

/**
 * Removes the saved accounts that may have a leaked password. One that only fits a masked name
 * goes if it is the only one: two of them may be anybody's.
 */
export function forgetLeakedAccounts(named: NamedAccount) {
  const leaked = savedAccounts().filter((saved) => isNamed(saved, named));
  const fitting = savedAccounts().filter(
    (saved) =>
      !leaked.includes(saved) &&
      saved.loginAccount &&
      named.account &&
      fitsMask(saved.loginAccount, named.account),
  );
  const unwanted = fitting.length === 1 ? [...leaked, ...fitting] : leaked;
  if (unwanted.length > 0) dropSavedAccounts(unwanted);
}
