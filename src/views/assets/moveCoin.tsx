import type { QueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { type NetworkWay, openCoinsQuery } from '@/data/networks';
import { withinTime } from '@/lib/withinTime';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { chooseDepositWay } from '@/views/deposits';
import { chooseWithdrawalWay } from '@/views/withdrawals';

const WAYS = {
  deposit: {
    choose: chooseDepositWay,
    refusal: 'assets_coinNotSupportCharge',
    answer: 'assets_submit',
  },
  withdraw: {
    choose: chooseWithdrawalWay,
    refusal: 'assets_coinNotSupportWithdraw',
    answer: 'assets_cancel',
  },
};

const PATIENCE_MS = 3000;

/** Whether a coin can be paid in or out now. If not, the user has heard so. */
export async function canMove(client: QueryClient, way: NetworkWay, coin: string) {
  const { refusal, answer } = WAYS[way];
  // Without an answer the next page finds out.
  const asked = withinTime(client.fetchQuery(openCoinsQuery(way)), PATIENCE_MS);
  const open = await whileLoading(asked.catch(() => null));
  if (open?.has(coin.toUpperCase()) ?? true) return true;
  await confirm({
    message: l10nTranslate(refusal),
    confirmText: l10nTranslate(answer),
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
  });
  return false;
}

/** Pays a coin in or out, by a way that the user chooses. */
export async function moveCoin(client: QueryClient, way: NetworkWay, coin: string): Promise<void> {
  if (await canMove(client, way, coin)) await WAYS[way].choose(coin);
}
