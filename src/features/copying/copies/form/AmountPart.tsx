import { type CopySettings, useCopyState } from '@/data/copying/copies';
import { useCoin } from '@/data/markets';
import { COPY_AMOUNT_DECIMALS } from '@/lib/copying';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { useIsSettled } from '@/ui-kit/hooks/useIsSettled';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { adjustAmount } from './adjustAmount';

interface NewAmountProps {
  readonly amount: string;
  /** Why a copy can't begin with it. */
  readonly problem: string | null;
  readonly onChange: (amount: string) => void;
}

/** With how much a copy begins. */
export function NewAmount({ amount, problem, onChange }: NewAmountProps) {
  const t = useText();
  const isSettled = useIsSettled(amount);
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

interface PresentAmountProps {
  readonly uid: string;
  readonly settings: CopySettings;
}

/** It changes by itself, with profit and loss; the user adds to it or takes from it. */
export function PresentAmount({ uid, settings }: PresentAmountProps) {
  const t = useText();
  const places = useCoin('USDT')?.showPrecision ?? 2;
  const { subAccountBalance: amount } = settings;
  const isEnding = useCopyState(uid) === 'ending';
  return (
    <LabelFigure
      size="large"
      label={<AmountLabel />}
      value={amount === null ? '--' : `${formatDecimal(amount, places)} USDT`}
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
