import { loadAllTexts } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';

/**
 * Loads the code of a menu when it's needed, as it's much larger than the buttons that open it.
 * Doesn't open the menu if the user has gone to another page in the meantime.
 */
async function loadAndOpenMenu<T>(load: () => Promise<T>, open: (menu: T) => Promise<void>) {
  const module = await loadOverlay(() => Promise.all([load(), loadAllTexts()]));
  if (module) await open(module[0]);
}

export const openDepositMenu = (coin?: string) =>
  loadAndOpenMenu(
    () => import('@/views/deposits'),
    ({ chooseDepositMethod }) => chooseDepositMethod(coin),
  );

export const openWithdrawalMenu = (coin?: string) =>
  loadAndOpenMenu(
    () => import('@/views/withdrawals'),
    ({ chooseWithdrawalMethod }) => chooseWithdrawalMethod(coin),
  );
