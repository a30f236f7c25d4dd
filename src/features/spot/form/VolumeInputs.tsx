import { findSymbol, tradedCoin } from '@/data/markets';
import { l10nTranslate, useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { SpotCoinIcon } from '../SpotCoinIcon';
import { AmountFieldWithFiatValue } from './AmountFieldWithFiatValue';
import type { SpotFormProps } from './SideAndType';
import { setSpotOrderUnit } from './spotOrderForms';
import type { SpotOrderFormView } from './useSpotOrderForm';

interface InputProps extends SpotFormProps {
  /** Called when the user taps the unit, to choose between quantity and amount. */
  readonly onUnitClick?: () => void;
}

/** Size of the order in the base coin. */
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

/** Size of the order in the quote coin. */
export function AmountInput({ form, onUnitClick }: InputProps) {
  const t = useText();
  const { quote, amount, amountPrecision, typeAmount } = form;
  return (
    <AmountFieldWithFiatValue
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

/** Size of a market order, in the coin that the user has chosen for it. */
export function VolumeInput({ form }: SpotFormProps) {
  const Input = form.unit === 'amount' ? AmountInput : QuantityInput;
  return <Input form={form} onUnitClick={() => chooseUnit(form)} />;
}

const UNITS = ['amount', 'quantity'] as const;

/** Lets the user choose the coin in which market orders of this side are sized. */
async function chooseUnit({ isBuy, unit, symbol, base, quote }: SpotOrderFormView) {
  const pair = findSymbol('spot', symbol);
  const option = (coin: string, textKey: string, iconCoin = coin) => ({
    label: `${coin} (${l10nTranslate(textKey)})`,
    leading: <SpotCoinIcon coin={iconCoin} />,
  });
  const index = await chooseOption({
    title: l10nTranslate('trade_unitSetting'),
    options: [
      option(quote, 'trade_fillAmount'),
      option(base, 'trade_quantity', pair && tradedCoin(pair)),
    ],
    selected: UNITS.indexOf(unit),
  });
  const selected = index === undefined ? undefined : UNITS[index];
  if (selected) setSpotOrderUnit(isBuy, selected);
}
