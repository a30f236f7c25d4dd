import type { Contract } from '@/data/futures/account';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { contractsToCoins, type NullableDecimal } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { coinsOfPart, type PositionPart, typedPart } from './PositionPart';

interface PartInputProps {
  readonly label: string;
  readonly contract: Contract;
  readonly part: PositionPart;
  readonly onChange: (part: PositionPart) => void;
  /** Largest possible part, in contracts. */
  readonly maxContracts: NullableDecimal;
  /** Whether to show the percentage as text next to the slider. */
  readonly showsPercent?: boolean;
}

/** Field and slider for a part of a position, in coins or as a percentage. */
export function PartInput({
  label,
  contract,
  part,
  onChange,
  maxContracts,
  showsPercent = false,
}: PartInputProps) {
  const maxCoins = contractsToCoins(maxContracts, new Decimal(contract.multiplier));
  const coins = coinsOfPart(part, maxContracts, contract);
  const coinsText = coins?.gt(0) ? coins.toString() : '';
  const typed = 'coins' in part ? part.coins : null;
  // The position may have shrunk since the text was typed.
  const isTooMuch = maxCoins !== null && tryParseDecimal(typed)?.gt(maxCoins);
  const currentPercent = coins && maxCoins?.gt(0) ? coins.times(100).div(maxCoins) : null;
  return (
    <div className="space-y-3">
      <AmountField
        label={label}
        labelInside
        value={typed === null || isTooMuch ? coinsText : typed}
        onChange={(text) => onChange(typedPart(text, maxCoins))}
        // Rounds the typed number of coins down to whole contracts.
        onBlur={() => typed !== null && onChange({ coins: coinsText })}
        decimals={contract.quantityPrecision}
        unit={contract.base}
      />
      <div className="flex items-center">
        <div className="min-w-0 flex-1">
          <PercentStepSlider
            label={label}
            value={'percent' in part ? part.percent : (currentPercent?.toNumber() ?? 0)}
            onChange={(selected) => onChange({ percent: selected, sizeWhenSelected: maxContracts })}
          />
        </div>
        {showsPercent && (
          <span className="w-12 text-end font-medium text-12 tabular-nums">
            {formatDecimal(currentPercent, 0)}%
          </span>
        )}
      </div>
    </div>
  );
}
