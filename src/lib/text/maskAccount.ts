/**
 * Masks an email address or a phone number: "dem***@…", "138******1234". Users can still recognise
 * their own. Text that is already masked stays as it is.
 */
export function maskAccount(account: string): string {
  if (account.includes('*')) return account;
  const at = account.indexOf('@');
  if (at >= 0) {
    const visibleLength = Math.min(at, 3);
    return (
      account.slice(0, visibleLength) + (at > 3 ? '*'.repeat(at - 3) : '***') + account.slice(at)
    );
  }
  const { length } = account;
  if (length < 2) return account;
  if (length < 4) return `${account.slice(0, -1)}***${account.slice(-1)}`;
  if (length < 9) return `${account.slice(0, 2)}***${account.slice(-2)}`;
  return account.slice(0, 3) + '*'.repeat(length - 5) + account.slice(-4);
}
