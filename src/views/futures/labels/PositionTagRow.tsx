import { type MarginMode, marginModeWord, type PositionSplitMode } from '@/data/futures/account';
import { useText } from '@/texts';
import { Tag } from '@/ui-kit/Tag/Tag';
import { type PositionSide, sideWord } from './positionWords';

interface PositionTagRowProps extends Partial<PositionSide> {
  readonly marginMode?: MarginMode | null | undefined;
  readonly splitMode?: PositionSplitMode | null | undefined;
  readonly leverage?: number | null | undefined;
}

/** Side, margin mode and leverage of a position or an order, the same wherever one is named. */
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
        <Tag tone={buys ? 'rise' : 'fall'}>{t(sideWord({ opens, buys }))}</Tag>
      )}
      {marginMode && <Tag>{t(marginModeWord(marginMode, splitMode))}</Tag>}
      {!!leverage && <Tag>{leverage}X</Tag>}
    </span>
  );
}
