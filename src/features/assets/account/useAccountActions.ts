import { push } from '@/navigation';
import { useText } from '@/texts';
import type { AccountAction } from '@/views/assets';
import { MONEY_ICONS } from '@/views/assets';
import { chooseDepositWay } from '@/views/deposits';
import { chooseWithdrawalWay } from '@/views/withdrawals';
import { openAccountRecords } from '../records/openAccountRecords';

/** What can be done with money, whichever account it lies in. */
export function useAccountActions() {
  const t = useText();
  return {
    deposit: {
      icon: MONEY_ICONS.deposit,
      label: t('assets_deposit'),
      onClick: () => chooseDepositWay(),
    },
    withdraw: {
      icon: MONEY_ICONS.withdraw,
      label: t('assets_dwWithdraw'),
      onClick: () => chooseWithdrawalWay(),
    },
    transferTo: (target: 'spot' | 'futures', coin = 'USDT'): AccountAction => ({
      icon: MONEY_ICONS.transfer,
      label: t('assets_transfer'),
      onClick: () =>
        push('/dwTransferScreen', {
          fromAccount: target === 'spot' ? 'futures' : 'spot',
          toAccount: target,
          coin,
        }),
    }),
    recordsOf: (account: 'spot' | 'futures'): AccountAction => ({
      icon: MONEY_ICONS.records,
      label: t('assets_spotRecords'),
      onClick: () => openAccountRecords(account),
    }),
  };
}
