import type { TransferAccount } from '@/data/transfers';
import { formatDecimal } from '@/lib/numbers';
import { TRANSFER_DECIMALS } from '@/lib/transfers';
import { l10nTranslate } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { ACCOUNT_LOOKS, ACCOUNTS, type TransferAccounts } from '../accounts';

interface AccountRequest {
  accounts: TransferAccounts;
  coin: string;
  /** At the other end of the road. */
  other: TransferAccount;
  selected: TransferAccount;
}

/** Offers the accounts that the user has and that can take part with the other one. */
export async function chooseAccount({ accounts, coin, other, selected }: AccountRequest) {
  const { isOpen, coinsFor, transferable } = accounts;
  const canHold = (account: TransferAccount) =>
    account === 'earn'
      ? coinsFor(account, account).includes(coin)
      : coinsFor(account, other).length > 0;
  const offered = ACCOUNTS.filter(
    (account) =>
      account === selected || (account !== other && isOpen[account] !== false && canHold(account)),
  );
  const index = await chooseOption({
    title: l10nTranslate('assets_selectAccount'),
    selected: offered.indexOf(selected),
    options: offered.map((account) => {
      const { icon, name, fullName = name } = ACCOUNT_LOOKS[account];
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
                {coin}
              </bdi>
            </span>
          </span>
        ),
      };
    }),
  });
  return index === undefined ? undefined : offered[index];
}
