import { loadedSymbols } from '@/data/markets';
import { dispatchDeepLink, go, mainLocation } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

/** Returns the contracts named in the exchange's error message, in the same order. */
const contractsIn = (message: string): readonly string[] =>
  message.split(/[^\dA-Z]+/i).filter((word) => loadedSymbols('future').has(word.toUpperCase()));

/**
 * Asks the user to merge separate positions in the same contract, because these can't be copied.
 * Then opens the futures page with the first contract named in the exchange's `message`.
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
