import { l10nTranslate } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { CoinSign } from '../CoinSign';
import { chooseSpotOrderUnit } from './spotOrderForms';
import type { SpotOrderFormView } from './useSpotOrderForm';

const UNITS = ['amount', 'quantity'] as const;

/** What market orders of the form's side are sized in. */
export async function chooseUnit({ isBuy, unit, base, quote }: SpotOrderFormView) {
  const option = (coin: string, word: string) => ({
    label: `${coin} (${l10nTranslate(word)})`,
    leading: <CoinSign coin={coin} />,
  });
  const chosen = await chooseOption({
    title: l10nTranslate('trade_unitSetting'),
    options: [option(quote, 'trade_fillAmount'), option(base, 'trade_quantity')],
    selected: UNITS.indexOf(unit),
  });
  const next = chosen === undefined ? undefined : UNITS[chosen];
  if (next) chooseSpotOrderUnit(isBuy, next);
}
