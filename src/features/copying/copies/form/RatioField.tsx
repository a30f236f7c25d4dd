import { MOST_TARGET_RATIO } from '@/lib/copying';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { showTip } from '@/ui-kit/TipSheet/showTip';

interface RatioFieldProps {
  /** The key of its name; its explanation has the same with "Tips". */
  readonly label: 'trade_tpRatio' | 'trade_slRatio';
  /** Whole percent, empty for none. */
  readonly value: string;
  readonly onChange: (value: string) => void;
}

/** At which return a copied position is closed. */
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
        placeholder={t('trade_enterZero2Max', { max: MOST_TARGET_RATIO })}
        value={value}
        onChange={(typed) =>
          onChange(Number(typed) > MOST_TARGET_RATIO ? `${MOST_TARGET_RATIO}` : typed)
        }
        decimals={0}
        unit="%"
      />
      <PercentStepSlider
        label={title}
        value={ratio}
        max={MOST_TARGET_RATIO}
        onChange={(chosen) => onChange(chosen === 0 ? '' : String(chosen))}
      />
    </div>
  );
}
