import { ArrowDownToLine, ArrowLeftRight, ArrowUpFromLine, ScrollText } from 'lucide-react';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { chooseDepositWay } from '@/views/deposits';
import { chooseWithdrawalWay } from '@/views/withdrawals';
import { openAccountRecords } from '../records/openAccountRecords';
import type { AccountAction } from './ActionRow';

type Account = 'spot' | 'futures';

const ROUTE_NAMES = { spot: 'spot', futures: 'future' } as const;

/** What can be done with money, whichever account it lies in. */
export function useAccountActions() {
  const t = useText();
  return {
    deposit: {
      icon: ArrowDownToLine,
      label: t('assets_deposit'),
      onClick: () => chooseDepositWay(),
    },
    withdraw: {
      icon: ArrowUpFromLine,
      label: t('assets_dwWithdraw'),
      onClick: () => chooseWithdrawalWay(),
    },
    transferTo: (target: Account, coin = 'USDT'): AccountAction => ({
      icon: ArrowLeftRight,
      label: t('assets_transfer'),
      onClick: () =>
        push('/dwTransferScreen', {
          fromAccount: ROUTE_NAMES[target === 'spot' ? 'futures' : 'spot'],
          toAccount: ROUTE_NAMES[target],
          coin,
        }),
    }),
    recordsOf: (account: Account): AccountAction => ({
      icon: ScrollText,
      label: t('assets_spotRecords'),
      onClick: () => openAccountRecords(account),
    }),
  };
}
