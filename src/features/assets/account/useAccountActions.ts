/*
 * Builds the deposit, withdraw, transfer and records buttons. The first two are ready to use,
 * while the other two are functions, because they need to know the account.
 */
import { push } from '@/navigation';
import { useText } from '@/texts';
import type { AccountButtonProps } from '@/views/assets';
import { ASSET_ACTION_ICONS } from '@/views/assets';
import { chooseDepositMethod } from '@/views/deposits';
import { chooseWithdrawalMethod } from '@/views/withdrawals';
import { openAccountRecords } from '../records/openAccountRecords';

/** Returns the buttons that several account pages have in common. */
export function useAccountActions() {
  const t = useText();
  return {
    deposit: {
      icon: ASSET_ACTION_ICONS.deposit,
      label: t('assets_deposit'),
      // Wrapped so that nothing the button passes to its handler reaches the function as an
      // argument.
      onClick: () => chooseDepositMethod(),
    },
    withdraw: {
      icon: ASSET_ACTION_ICONS.withdraw,
      label: t('assets_dwWithdraw'),
      onClick: () => chooseWithdrawalMethod(),
    },
    // `target` receives the money, and the source is the other account: 'spot' gives a transfer
    // from 'futures' to 'spot'.
    transferTo: (target: 'spot' | 'futures', coin = 'USDT'): AccountButtonProps => ({
      icon: ASSET_ACTION_ICONS.transfer,
      label: t('assets_transfer'),
      onClick: () =>
        push('/dwTransferScreen', {
          fromAccount: target === 'spot' ? 'futures' : 'spot',
          toAccount: target,
          coin,
        }),
    }),
    recordsOf: (account: 'spot' | 'futures'): AccountButtonProps => ({
      icon: ASSET_ACTION_ICONS.records,
      label: t('assets_spotRecords'),
      onClick: () => openAccountRecords(account),
    }),
  };
}
