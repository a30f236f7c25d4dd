import { loadAllTexts } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';

/** They are more than the buttons for them, and come when somebody wants them: a late one opens over nothing else. */
async function openMenu<T>(load: () => Promise<T>, open: (menu: T) => Promise<void>) {
  const parts = await loadOverlay(() => Promise.all([load(), loadAllTexts()]));
  if (parts) await open(parts[0]);
}

export const chooseDeposit = (coin?: string) =>
  openMenu(
    () => import('@/views/deposits'),
    ({ chooseDepositWay }) => chooseDepositWay(coin),
  );

export const chooseWithdrawal = (coin?: string) =>
  openMenu(
    () => import('@/views/withdrawals'),
    ({ chooseWithdrawalWay }) => chooseWithdrawalWay(coin),
  );
