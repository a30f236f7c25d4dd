import { loadedSymbols } from '@/data/markets';
import { dispatchDeepLink, go, mainLocation } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

/** Returns the contracts named in the exchange's error message, in the same order. */
const contractsIn = (message: string): readonly string[] =>
  message.split(/[^\dA-Z]+/i).filter((word) => loadedSymbols('future').has(word.toUpperCase()));

/**
 * Separate positions in the same contract can't be copied. Asks the user to merge them, and opens
 * the futures page with the first contract that has some.
 */
export async function askToMergePositions(message: string) {
  const symbols = contractsIn(message);
  const agrees = await confirm({
    message: [l10nTranslate('trade_copyApplyTraderPositionModeError'), ...symbols].join('\n'),
    cancelText: l10nTranslate('common_cancel'),
    confirmText: l10nTranslate('trade_goChange'),
  });
  if (!agrees) return;
  const [symbol] = symbols;
  if (symbol) void go(mainLocation('futures'), { symbol });
  else dispatchDeepLink('main/futures');
}
