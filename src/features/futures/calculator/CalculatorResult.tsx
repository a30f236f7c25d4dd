import {
  type Contract,
  DEFAULT_FEE_RATES,
  tiersOf,
  useContractLadder,
  useFeeRates,
} from '@/data/futures/account';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFormatters, signedPercentText } from '@/views/futures';
import { createOrderFormatters } from '../form/createOrderFormatters';
import {
  type CalculatorKind,
  liquidationPriceOf,
  profitOf,
  type Trade,
  targetPriceOf,
} from './calculator';

const NONE = '--';

interface CalculatorResultProps {
  readonly kind: CalculatorKind;
  readonly contract: Contract;
  /** Null until the user taps "Calculate", and again when an entry changes. */
  readonly trade: Trade | null;
}

export function CalculatorResult({ kind, contract, trade }: CalculatorResultProps) {
  const t = useText();
  const ladder = useContractLadder(contract);
  const { openTakerFee } = useFeeRates() ?? DEFAULT_FEE_RATES;
  const feeRate = tryParseDecimal(openTakerFee) ?? null;
  const format = createOrderFormatters(contract, t);
  const { signedMoney } = contractFormatters(contract);

  function rows(): readonly { label: string; value: string; isSigned?: boolean }[] {
    if (kind === 'target') {
      const closePrice = trade && targetPriceOf(trade);
      return [{ label: t('trade_closePrice'), value: format.price(closePrice) }];
    }
    if (kind === 'liquidation') {
      const liquidationPrice =
        trade && liquidationPriceOf(trade, { tiers: ladder ? tiersOf(ladder) : [], feeRate });
      return [{ label: t('trade_liqPrice'), value: format.liquidation(liquidationPrice) }];
    }
    const result = trade && profitOf(trade);
    return [
      {
        label: t('trade_calculatorInitialMargin'),
        value: format.money(result?.margin ?? null),
      },
      {
        label: t('trade_income'),
        value: result ? `${signedMoney(result.profit)} ${contract.quote}` : NONE,
        isSigned: true,
      },
      {
        label: t('trade_calculatorReturnRate'),
        value: result ? signedPercentText(result.returnRate) : NONE,
        isSigned: true,
      },
    ];
  }

  return (
    <TitledSection title={t('trade_calcResult')}>
      {rows().map(({ label, value, isSigned }) => (
        <LabelledValue
          key={label}
          label={label}
          value={value}
          valueClassName={`font-semibold ${isSigned ? signedValueColour(value, 'text-primary') : 'text-primary'}`}
        />
      ))}
    </TitledSection>
  );
}
