import { MAX_PROFIT_SHARE } from '@/lib/copying';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { useProfitShare } from './useProfitShare';

const MARKS = [0, 10, 20, MAX_PROFIT_SHARE];

/** Field for the percentage of their followers' profits that a lead trader gets. */
export function ProfitShareField({ saved }: { readonly saved: string | null }) {
  const t = useText();
  const { text, change } = useProfitShare(saved);
  const title = t('trade_profitShareSettings');
  return (
    <section className="space-y-4 pt-2">
      <AmountField
        label={title}
        placeholder={t('trade_enterZero2Max', { max: MAX_PROFIT_SHARE })}
        value={text}
        onChange={change}
        decimals={0}
        maxLength={2}
        unit="%"
      />
      <PercentStepSlider
        label={title}
        value={Number(text)}
        max={MAX_PROFIT_SHARE}
        marks={MARKS}
        markLabels
        onChange={(ratio) => change(String(ratio))}
      />
      <TipsBar>{t('trade_adjustProfitShareSuccessTips')}</TipsBar>
    </section>
  );
}
