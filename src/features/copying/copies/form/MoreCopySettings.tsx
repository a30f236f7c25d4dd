import type { CopyTerms } from '@/data/copying/copies';
import { stillOfferedPairs } from '@/lib/copying';
import { useText } from '@/texts';
import { EndArrow } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { CollapsibleSection } from '../../CollapsibleSection';
import type { CopyDraft } from './buildCopyTerms';
import { chooseCopySymbols } from './chooseCopySymbols';
import { RatioField } from './RatioField';

interface MoreCopySettingsProps {
  /** Names of all contracts that the lead trader offers. */
  readonly symbols: readonly string[];
  readonly terms: CopyTerms;
  readonly onChange: (change: Partial<CopyDraft>) => void;
}

/** Advanced settings, collapsed at first: the contracts to copy, take profit and stop loss. */
export function MoreCopySettings({ symbols, terms, onChange }: MoreCopySettingsProps) {
  const t = useText();
  const copiedSymbols = stillOfferedPairs(terms.followPairs, symbols);
  const chooseSymbols = async () => {
    const followsLeader = terms.autoFollowNewPairs;
    const pairs = await chooseCopySymbols({ symbols, selected: copiedSymbols, followsLeader });
    if (pairs) onChange({ pairs });
  };
  return (
    <CollapsibleSection title={t('trade_highSettings')}>
      <div>
        <div className="flex items-center justify-between gap-3">
          <p className="text-14">
            {t('trade_copySymbols')}{' '}
            <span className="text-secondary tabular-nums">
              ({copiedSymbols.length}/{symbols.length})
            </span>
          </p>
          <PressableSurface
            onClick={chooseSymbols}
            className="flex min-h-11 items-center gap-0.5 rounded-lg text-end text-12 text-secondary"
          >
            {t('trade_chooseCopySymbols')}
            <EndArrow size={14} />
          </PressableSurface>
        </div>
        <p className="truncate text-12 text-secondary">{copiedSymbols.join()}</p>
      </div>
      <h3 className="font-bold text-14">{t('trade_copyWaringControl')}</h3>
      <RatioField
        label="trade_tpRatio"
        value={terms.takeProfitRatio}
        onChange={(takeProfit) => onChange({ takeProfit })}
      />
      <RatioField
        label="trade_slRatio"
        value={terms.stopLossRatio}
        onChange={(stopLoss) => onChange({ stopLoss })}
      />
      <ul className="list-disc space-y-1.5 ps-4 text-12 text-secondary">
        <li>{t('trade_tpSlTips1')}</li>
        <li>{t('trade_tpSlTips2')}</li>
        <li>{t('trade_tpSlTips3')}</li>
      </ul>
    </CollapsibleSection>
  );
}
