import type { QueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { type NetworkWay, openCoinsQuery } from '@/data/networks';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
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

/** Pays a coin in or out, or says that it doesn't move that way now. */
export async function moveCoin(client: QueryClient, way: NetworkWay, coin: string): Promise<void> {
  const { choose, refusal, answer } = WAYS[way];
  // Without an answer the next page finds out.
  const open = await whileLoading(client.fetchQuery(openCoinsQuery(way))).catch(() => null);
  if (open?.has(coin) ?? true) return choose(coin);
  await confirm({
    message: l10nTranslate(refusal),
    confirmText: l10nTranslate(answer),
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
  });
}
