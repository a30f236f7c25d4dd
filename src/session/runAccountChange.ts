import { l10nTranslate } from '@/texts';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type AccountChange, accountChange, NO_ACCOUNT_CHANGE } from './accountChange';

let startedAt = 0;

/** Runs one change of account at a time. Returns null if another one is still running. */
export async function runAccountChange<T>(
  change: Partial<AccountChange>,
  run: () => Promise<T>,
): Promise<T | null> {
  if (accountChange.getState().isBusy) {
    // The page is blocked for `LATE_AFTER_MS`. A call within this time comes from a double tap, and
    // needs no message.
    if (Date.now() - startedAt >= LATE_AFTER_MS) showToast(l10nTranslate('sending_busy'), 'info');
    return null;
  }
  startedAt = Date.now();
  accountChange.setState({ ...change, isBusy: true });
  try {
    return await run();
  } finally {
    accountChange.setState(NO_ACCOUNT_CHANGE);
  }
}
