import { knownSymbols } from '@/data/markets';
import { dispatchDeepLink, go, mainLocation } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

/** The contracts that the exchange names in its answer, the first one first. */
const contractsIn = (message: string): readonly string[] =>
  message.split(/[^\dA-Z]+/i).filter((word) => knownSymbols('future').has(word.toUpperCase()));

/** Copies can't follow positions that stand side by side: leads to the contract that has some. */
export async function mergePositions(message: string) {
  const symbols = contractsIn(message);
  const goes = await confirm({
    message: [l10nTranslate('trade_copyApplyTraderPositionModeError'), ...symbols].join('\n'),
    cancelText: l10nTranslate('common_cancel'),
    confirmText: l10nTranslate('trade_goChange'),
  });
  if (!goes) return;
  const [symbol] = symbols;
  if (symbol) void go(mainLocation('futures'), { symbol });
  else dispatchDeepLink('main/futures');
}
