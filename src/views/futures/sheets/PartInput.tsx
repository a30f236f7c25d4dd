import type { Contract } from '@/data/futures/account';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn, type Figure } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { coinsOfPart, type Part, typedPart } from './Part';

interface PartInputProps {
  readonly label: string;
  readonly contract: Contract;
  readonly part: Part;
  readonly onChange: (part: Part) => void;
  /** In contracts. */
  readonly most: Figure;
  /** Also in words, beside the slider. */
  readonly showsShare?: boolean;
}

/** How much of a position: typed in coins, or a share of it. */
export function PartInput({
  label,
  contract,
  part,
  onChange,
  most,
  showsShare = false,
}: PartInputProps) {
  const mostCoins = coinsIn(most, new Decimal(contract.multiplier));
  const coins = coinsOfPart(part, most, contract);
  const coinsText = coins?.gt(0) ? coins.toString() : '';
  const typed = 'coins' in part ? part.coins : null;
  // The position may have become smaller since.
  const isTooMuch = mostCoins !== null && tryParseDecimal(typed)?.gt(mostCoins);
  const share = coins && mostCoins?.gt(0) ? coins.times(100).div(mostCoins) : null;
  return (
    <div className="space-y-3">
      <AmountField
        label={label}
        labelInside
        value={typed === null || isTooMuch ? coinsText : typed}
        onChange={(text) => onChange(typedPart(text, mostCoins))}
        // What remains are whole contracts.
        onBlur={() => typed !== null && onChange({ coins: coinsText })}
        decimals={contract.quantityPrecision}
        unit={contract.base}
      />
      <div className="flex items-center">
        <div className="min-w-0 flex-1">
          <PercentStepSlider
            label={label}
            value={'ratio' in part ? part.ratio : (share?.toNumber() ?? 0)}
            onChange={(ratio) => onChange({ ratio, of: most })}
          />
        </div>
        {showsShare && (
          <span className="w-12 text-end font-medium text-12 tabular-nums">
            {formatDecimal(share, 0)}%
          </span>
        )}
      </div>
    </div>
  );
}
