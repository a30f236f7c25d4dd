import type { Side } from '@/lib/futures';
import { useText } from '@/texts';
import { Tag } from '@/ui-kit/Tag/Tag';

const SIDES = {
  long: { text: 'trade_makeLong', arrow: '↑', tone: 'rise' },
  short: { text: 'trade_makeShort', arrow: '↓', tone: 'fall' },
} as const satisfies Record<Side, object>;

/** Shows whether the assistant advises a long or a short position, or "--" if it doesn't say. */
export function SideTag({ side }: { readonly side: Side | null }) {
  const t = useText();
  if (!side) return '--';
  const { text, arrow, tone } = SIDES[side];
  return (
    <Tag tone={tone}>
      {t(text)} {arrow}
    </Tag>
  );
}
