import { MAX_TARGET_RATIO } from '@/lib/copying';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { showTip } from '@/ui-kit/TipSheet/showTip';

interface RatioFieldProps {
  /** Text key of the label. With "Tips" appended, it is the key of the explanation. */
  readonly label: 'trade_tpRatio' | 'trade_slRatio';
  /** In whole percent; empty if not set. */
  readonly value: string;
  readonly onChange: (value: string) => void;
}

/** Take profit or stop loss: the return at which copied positions are closed automatically. */
export function RatioField({ label, value, onChange }: RatioFieldProps) {
  const t = useText();
  const title = t(label);
  const ratio = Number(value);
  return (
    <div className="space-y-3">
      <p className="text-14">
        <DottedUnderlineText onClick={() => showTip({ title, message: t(`${label}Tips`) })}>
          {title}
        </DottedUnderlineText>
      </p>
      <AmountField
        size="medium"
        aria-label={title}
        placeholder={t('trade_enterZero2Max', { max: MAX_TARGET_RATIO })}
        value={value}
        onChange={(typed) =>
          onChange(Number(typed) > MAX_TARGET_RATIO ? `${MAX_TARGET_RATIO}` : typed)
        }
        decimals={0}
        unit="%"
      />
      <PercentStepSlider
        label={title}
        value={ratio}
        max={MAX_TARGET_RATIO}
        onChange={(selected) => onChange(selected === 0 ? '' : String(selected))}
      />
    </div>
  );
}
