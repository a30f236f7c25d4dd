import { type CopySettings, useCopyState } from '@/data/copying/copies';
import { useCoin } from '@/data/markets';
import { COPY_AMOUNT_DECIMALS } from '@/lib/copying';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { useHasStoppedChanging } from '@/ui-kit/hooks/useHasStoppedChanging';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { adjustAmount } from './adjustAmount';

interface NewCopyAmountProps {
  readonly amount: string;
  /** Error message for the amount; null if a copy can be started with it. */
  readonly problem: string | null;
  readonly onChange: (amount: string) => void;
}

/** Amount field for a new copy. */
export function NewCopyAmount({ amount, problem, onChange }: NewCopyAmountProps) {
  const t = useText();
  const isSettled = useHasStoppedChanging(amount);
  return (
    <>
      <p className="text-14">
        <AmountLabel />
      </p>
      <AmountField
        aria-label={t('trade_copyAmount')}
        placeholder={t('trade_enterCopyAmount')}
        value={amount}
        onChange={onChange}
        decimals={COPY_AMOUNT_DECIMALS}
        unit="USDT"
        error={amount && isSettled && problem ? problem : undefined}
      />
    </>
  );
}

interface CurrentCopyAmountProps {
  readonly uid: string;
  readonly settings: CopySettings;
}

/**
 * Amount of an existing copy, with a button to add or take out money. The amount also changes with
 * profit and loss.
 */
export function CurrentCopyAmount({ uid, settings }: CurrentCopyAmountProps) {
  const t = useText();
  const decimals = useCoin('USDT')?.showPrecision ?? 2;
  const { subAccountBalance: amount } = settings;
  const isEnding = useCopyState(uid) === 'ending';
  return (
    <LabelledValue
      size="large"
      label={<AmountLabel />}
      value={amount === null ? '--' : `${formatDecimal(amount, decimals)} USDT`}
      trailing={
        !isEnding && (
          <Button
            kind="tonal"
            size="extraSmall"
            fit="loose"
            label={t('trade_adjust')}
            onClick={() => adjustAmount(uid)}
          />
        )
      }
    />
  );
}

function AmountLabel() {
  const t = useText();
  const title = t('trade_copyAmount');
  return (
    <DottedUnderlineText onClick={() => showTip({ title, message: t('trade_copyAmountTips') })}>
      {title}
    </DottedUnderlineText>
  );
}
