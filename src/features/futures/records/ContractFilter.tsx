import { ChevronDown, X } from 'lucide-react';
import type { Contract } from '@/data/futures/account';
import { findSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { chooseSymbol } from '@/views/markets';

interface ContractFilterProps {
  /** Null for all contracts. */
  readonly contract: Contract | null;
  readonly onChange: (contract: Contract | null) => void;
  /**
   * Whether a contract must be selected, for records that the exchange only returns per contract.
   */
  readonly required?: boolean;
}

export function ContractFilter({ contract, onChange, required = false }: ContractFilterProps) {
  const t = useText();
  const choose = async () => {
    const symbol = contract?.symbol ?? '';
    const selected = await chooseSymbol({ market: 'future', symbol, onlyThisMarket: true });
    const selectedContract = selected && findSymbol('future', selected.symbol);
    if (selectedContract) onChange(selectedContract);
  };
  return (
    <span className="flex shrink-0 items-center gap-1">
      <PressableSurface
        aria-haspopup="dialog"
        onClick={choose}
        className="touch-target inline-flex items-center gap-1 rounded text-12"
      >
        <span className="whitespace-nowrap">
          <span className="max-[359px]:sr-only">{t('trade_orderHistoryFilterContract')}</span>
          <bdi>{contract?.symbol ?? t('trade_all')}</bdi>
        </span>
        <Icon icon={ChevronDown} size={14} className="text-tertiary" />
      </PressableSurface>
      {contract && !required && (
        <IconButton
          icon={X}
          size="small"
          label={t('trade_allContracts')}
          onClick={() => onChange(null)}
          className="text-tertiary"
        />
      )}
    </span>
  );
}
