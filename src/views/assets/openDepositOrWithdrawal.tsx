import type { QueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { openCoinsQuery, type PaymentDirection } from '@/data/networks';
import { withTimeout } from '@/lib/withTimeout';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { chooseDepositMethod } from '@/views/deposits';
import { chooseWithdrawalMethod } from '@/views/withdrawals';

const DIRECTIONS = {
  deposit: {
    choose: chooseDepositMethod,
    message: 'assets_coinNotSupportCharge',
    buttonLabel: 'assets_submit',
  },
  withdraw: {
    choose: chooseWithdrawalMethod,
    message: 'assets_coinNotSupportWithdraw',
    buttonLabel: 'assets_cancel',
  },
};

const TIMEOUT_MS = 3000;

/** Returns whether a coin can currently be deposited or withdrawn. If not, tells the user. */
export async function ensureCoinIsOpen(
  client: QueryClient,
  direction: PaymentDirection,
  coin: string,
) {
  const { message, buttonLabel } = DIRECTIONS[direction];
  // If there is no response, the next page will check.
  const request = withTimeout(client.fetchQuery(openCoinsQuery(direction)), TIMEOUT_MS);
  const openCoins = await blockPageWhile(request.catch(() => null));
  if (openCoins?.has(coin.toUpperCase()) ?? true) return true;
  await confirm({
    message: l10nTranslate(message),
    confirmText: l10nTranslate(buttonLabel),
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
  });
  return false;
}

/** Lets the user choose how to deposit or withdraw the coin, and opens the page for it. */
export async function openDepositOrWithdrawal(
  client: QueryClient,
  direction: PaymentDirection,
  coin: string,
): Promise<void> {
  if (await ensureCoinIsOpen(client, direction, coin)) await DIRECTIONS[direction].choose(coin);
}
