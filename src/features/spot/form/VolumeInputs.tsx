import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { chooseUnit } from './chooseUnit';
import type { FormProps } from './SideAndType';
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
  const { quote, amount, pricePrecision, typeAmount } = form;
  return (
    <WorthField
      coin={quote}
      label={t('trade_fillAmount')}
      labelInside
      value={amount}
      onChange={typeAmount}
      decimals={pricePrecision}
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
