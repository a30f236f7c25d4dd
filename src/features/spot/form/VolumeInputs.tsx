import { findSymbol, tradedCoin } from '@/data/markets';
import { l10nTranslate, useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { CoinSign } from '../CoinSign';
import type { FormProps } from './SideAndType';
import { chooseSpotOrderUnit } from './spotOrderForms';
import type { SpotOrderFormView } from './useSpotOrderForm';
import { WorthField } from './WorthField';

interface InputProps extends FormProps {
  /** Opens the choice between quantity and amount. */
  readonly onUnitClick?: () => void;
}

/** How much of the base coin. */
export function QuantityInput({ form, onUnitClick }: InputProps) {
  const t = useText();
  const { base, quantity, quantityPrecision, typeQuantity } = form;
  return (
    <AmountField
      label={t('trade_quantity')}
      labelInside
      value={quantity}
      onChange={typeQuantity}
      decimals={quantityPrecision}
      unit={base}
      onUnitClick={onUnitClick}
    />
  );
}

/** For how much of the quote coin. */
export function AmountInput({ form, onUnitClick }: InputProps) {
  const t = useText();
  const { quote, amount, amountPrecision, typeAmount } = form;
  return (
    <WorthField
      coin={quote}
      label={t('trade_fillAmount')}
      labelInside
      value={amount}
      onChange={typeAmount}
      decimals={amountPrecision}
      unit={quote}
      onUnitClick={onUnitClick}
    />
  );
}

/** A market order is sized in one of both, as the user prefers. */
export function VolumeInput({ form }: FormProps) {
  const Input = form.unit === 'amount' ? AmountInput : QuantityInput;
  return <Input form={form} onUnitClick={() => chooseUnit(form)} />;
}

const UNITS = ['amount', 'quantity'] as const;

/** What market orders of the form's side are sized in. */
async function chooseUnit({ isBuy, unit, symbol, base, quote }: SpotOrderFormView) {
  const pair = findSymbol('spot', symbol);
  const option = (coin: string, word: string, sign = coin) => ({
    label: `${coin} (${l10nTranslate(word)})`,
    leading: <CoinSign coin={sign} />,
  });
  const chosen = await chooseOption({
    title: l10nTranslate('trade_unitSetting'),
    options: [
      option(quote, 'trade_fillAmount'),
      option(base, 'trade_quantity', pair && tradedCoin(pair)),
    ],
    selected: UNITS.indexOf(unit),
  });
  const next = chosen === undefined ? undefined : UNITS[chosen];
  if (next) chooseSpotOrderUnit(isBuy, next);
}
