import type { Contract } from '@/data/futures/account';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn, type Figure } from '@/lib/futures';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { ALL, coinsOfPart, type Part } from './Part';

interface PartInputProps {
  readonly label: string;
  readonly contract: Contract;
  readonly part: Part;
  readonly onChange: (part: Part) => void;
  /** In contracts. */
  readonly most: Figure;
}

/** How much of a position: typed in coins, or a share of it. */
export function PartInput({ label, contract, part, onChange, most }: PartInputProps) {
  const mostCoins = coinsIn(most, new Decimal(contract.multiplier));
  const coins = coinsOfPart(part, most, contract);
  const coinsText = coins?.gt(0) ? coins.toString() : '';
  const type = (text: string) => {
    const typed = tryParseDecimal(text);
    onChange(typed && mostCoins && typed.gte(mostCoins) ? ALL : { coins: text });
  };
  const share = coins && mostCoins?.gt(0) ? coins.times(100).div(mostCoins).toNumber() : 0;
  return (
    <div className="space-y-3">
      <AmountField
        label={label}
        labelInside
        value={'coins' in part ? part.coins : coinsText}
        onChange={type}
        // What remains are whole contracts.
        onBlur={() => 'coins' in part && onChange({ coins: coinsText })}
        decimals={contract.quantityPrecision}
        unit={contract.base}
      />
      <PercentStepSlider
        label={label}
        value={'ratio' in part ? part.ratio : share}
        onChange={(ratio) => onChange({ ratio })}
      />
    </div>
  );
}
