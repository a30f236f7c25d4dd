import { type MarginMode, marginModeTextKey, type PositionSplitMode } from '@/data/futures/account';
import { useText } from '@/texts';
import { Tag } from '@/ui-kit/Tag/Tag';
import { type PositionSide, positionSideLabel } from './positionLabels';

interface PositionTagRowProps extends Partial<PositionSide> {
  readonly marginMode?: MarginMode | null | undefined;
  readonly splitMode?: PositionSplitMode | null | undefined;
  readonly leverage?: number | null | undefined;
}

/** Side, margin mode and leverage of a position or order, displayed in the same way everywhere. */
export function PositionTagRow({
  marginMode,
  splitMode = null,
  leverage,
  opens,
  buys,
}: PositionTagRowProps) {
  const t = useText();
  return (
    <span className="flex min-w-0 flex-wrap gap-1">
      {buys !== undefined && (
        <Tag tone={buys ? 'rise' : 'fall'}>{t(positionSideLabel({ opens, buys }))}</Tag>
      )}
      {marginMode && <Tag>{t(marginModeTextKey(marginMode, splitMode))}</Tag>}
      {!!leverage && <Tag>{leverage}X</Tag>}
    </span>
  );
}
