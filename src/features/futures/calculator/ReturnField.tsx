import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface ReturnFieldProps {
  /** Percentage, negative for a loss. */
  readonly value: string;
  readonly onChange: (value: string) => void;
}

/**
 * Field for a return or a loss. The sign is a button in front of it, as the number keyboards of
 * phones have no minus key.
 */
export function ReturnField({ value, onChange }: ReturnFieldProps) {
  const t = useText();
  const isLoss = value.startsWith('-');
  const amount = isLoss ? value.slice(1) : value;
  const toggleSign = () => onChange(isLoss ? amount : `-${amount}`);
  return (
    <AmountField
      label={t('trade_calculatorReturnRate')}
      labelInside
      leading={
        <PressableSurface
          aria-label={t(isLoss ? 'trade_lossAmt' : 'trade_profitAmt')}
          onClick={toggleSign}
          className={`touch-target size-7 shrink-0 rounded-md bg-fill-strong text-16 ${isLoss ? 'text-fall' : 'text-rise'}`}
        >
          {isLoss ? '−' : '+'}
        </PressableSurface>
      }
      value={amount}
      onChange={(text) => onChange(isLoss ? `-${text}` : text)}
      onKeyDown={(event) => {
        if (event.key !== '-') return;
        event.preventDefault();
        toggleSign();
      }}
      decimals={8}
      unit="%"
    />
  );
}
