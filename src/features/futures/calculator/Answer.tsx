import {
  type Contract,
  tiersOf,
  USUAL_FEE_RATES,
  useContractLadder,
  useFeeRates,
} from '@/data/futures/account';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFigures, signedPercentText } from '@/views/futures';
import { figureTexts } from '../form/figureTexts';
import {
  type CalculatorKind,
  liquidationPriceOf,
  profitOf,
  type Trade,
  targetPriceOf,
} from './calculator';

const NONE = '--';

interface AnswerProps {
  readonly kind: CalculatorKind;
  readonly contract: Contract;
  /** Null while there is nothing to tell. */
  readonly trade: Trade | null;
}

export function Answer({ kind, contract, trade }: AnswerProps) {
  const t = useText();
  const ladder = useContractLadder(contract);
  const { openTakerFee } = useFeeRates() ?? USUAL_FEE_RATES;
  const feeRate = tryParseDecimal(openTakerFee) ?? null;
  const texts = figureTexts(contract, t);
  const { signedMoney } = contractFigures(contract);

  function rows(): readonly { label: string; value: string; isSigned?: boolean }[] {
    if (kind === 'target') {
      const target = trade && targetPriceOf(trade);
      return [{ label: t('trade_closePrice'), value: texts.price(target) }];
    }
    if (kind === 'liquidation') {
      const found =
        trade && liquidationPriceOf(trade, { tiers: ladder ? tiersOf(ladder) : [], feeRate });
      return [{ label: t('trade_liqPrice'), value: texts.liquidation(found) }];
    }
    const result = trade && profitOf(trade);
    return [
      {
        label: t('trade_calculatorInitialMargin'),
        value: texts.money(result?.margin ?? null),
      },
      {
        label: t('trade_income'),
        value: result ? `${signedMoney(result.profit)} ${contract.quote}` : NONE,
        isSigned: true,
      },
      {
        label: t('trade_calculatorReturnRate'),
        value: result ? signedPercentText(result.share) : NONE,
        isSigned: true,
      },
    ];
  }

  return (
    <TitledSection title={t('trade_calcResult')}>
      {rows().map(({ label, value, isSigned }) => (
        <LabelFigure
          key={label}
          label={label}
          value={value}
          valueClassName={`font-semibold ${isSigned ? signedValueColour(value, 'text-primary') : 'text-primary'}`}
        />
      ))}
    </TitledSection>
  );
}
