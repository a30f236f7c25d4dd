import { l10nTranslate } from '@/texts';
import { HELD_MS } from '@/ui-kit/LoadingOverlay/holds';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type AccountFlow, AT_REST, accountFlow } from './accountFlow';

let begunAt = 0;

/** Runs one change of account at a time; answers null when another is under way. */
export async function runAccountFlow<T>(
  flow: Partial<AccountFlow>,
  run: () => Promise<T>,
): Promise<T | null> {
  if (accountFlow.getState().isBusy) {
    // Until then the page is held: it is one more of the same quick taps.
    if (Date.now() - begunAt >= HELD_MS) showToast(l10nTranslate('sending_busy'), 'info');
    return null;
  }
  begunAt = Date.now();
  accountFlow.setState({ ...flow, isBusy: true });
  try {
    return await run();
  } finally {
    accountFlow.setState(AT_REST);
  }
}
