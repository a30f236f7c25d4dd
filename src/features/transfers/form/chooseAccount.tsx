/*
 * Works out which accounts can stand at one end of a transfer, shows them in a sheet with their
 * transferable amount of the coin, and resolves to the one chosen. The sheet deals in positions,
 * so the filtered list is used both to build the options and to read the answer.
 */
import { ACCOUNTS, TRANSFER_ACCOUNTS } from '@/data/assets/accounts';
import { coinLabel } from '@/data/assets/display';
import type { AccountKind } from '@/lib/accountKinds';
import { formatDecimal } from '@/lib/numbers';
import { TRANSFER_DECIMALS } from '@/lib/transfers';
import { l10nTranslate } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import type { TransferAccounts } from '../useTransferAccounts';

interface AccountOptions {
  accounts: TransferAccounts;
  coin: string;
  /** The other account of the transfer. */
  other: AccountKind;
  selected: AccountKind;
}

/**
 * Lets the user choose one of their accounts. Offers only accounts that can be combined with the
 * `other` account.
 */
export async function chooseAccount({ accounts, coin, other, selected }: AccountOptions) {
  const { isOpen, coinsFor, transferable } = accounts;
  // Accounts marked mustHoldCoin need the coin in their own list, and an unknown list counts as
  // no. For the rest one coin shared with `other` is enough, even if it isn't the current one, and
  // an unknown list counts as yes.
  const supportsCoin = (account: AccountKind) =>
    ACCOUNTS[account].transfers?.mustHoldCoin
      ? coinsFor(account, account)?.includes(coin)
      : coinsFor(account, other)?.length !== 0;
  // The current account stays even if it is closed or lacks the coin, so that it can be marked as
  // selected. isOpen may be undefined while unknown; only a definite false removes an account.
  const offered = TRANSFER_ACCOUNTS.filter(
    (account) =>
      account === selected ||
      (account !== other && isOpen(account) !== false && supportsCoin(account)),
  );
  const index = await chooseOption({
    title: l10nTranslate('assets_selectAccount'),
    selected: offered.indexOf(selected),
    options: offered.map((account) => {
      const { icon, name, fullName = name } = ACCOUNTS[account];
      const amount = transferable(account, coin);
      const label = l10nTranslate(fullName);
      return {
        label,
        content: (
          <span className="flex min-w-0 flex-1 items-center gap-3">
            <Icon icon={icon} size={22} className="text-accent" />
            <span className="min-w-0">
              <span className="block font-medium">{label}</span>
              <bdi className="block text-12 text-secondary tabular-nums">
                {amount ? formatDecimal(amount, TRANSFER_DECIMALS, { trimZeros: true }) : '--'}{' '}
                {coinLabel(coin)}
              </bdi>
            </span>
          </span>
        ),
      };
    }),
  });
  // Position 0 is a real choice, so only undefined means that nothing was chosen.
  return index === undefined ? undefined : offered[index];
}
