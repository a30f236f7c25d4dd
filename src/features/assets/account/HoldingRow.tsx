/*
 * Draws one pressable row with a coin's icon, name and amount, plus optional lines for its full
 * name, worth and a note. Amounts arrive as finished text, so formatting and hiding them is up to
 * the caller. The icon is looked up here by `coin`, while `name` is only displayed.
 */
import { useCoin } from '@/data/markets';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

interface HoldingRowProps {
  readonly coin: string;
  readonly name: string;
  readonly fullName: string;
  readonly amount: string;
  /**
   * Shares the second line with `fullName`. That line disappears only when both are empty; with
   * just one of them, the other side stays blank.
   */
  readonly worth?: string;
  /** Third line of the row. */
  readonly note?: { readonly label: string; readonly value: string } | false;
  readonly onClick: () => void;
}

/** Row for one coin of an account. */
export function HoldingRow({
  coin,
  name,
  fullName,
  amount,
  worth,
  note,
  onClick,
}: HoldingRowProps) {
  // Undefined while the coin isn't known; `CoinIcon` still gets `coin` in that case.
  const icon = useCoin(coin)?.icon;
  return (
    <PressableSurface
      onClick={onClick}
      className="flex w-full items-start gap-3 px-4 py-2.5 text-start text-12 text-secondary"
    >
      <CoinIcon coin={coin} source={icon} size={32} />
      <span className="min-w-0 flex-1 space-y-1 tabular-nums">
        <span className="flex items-baseline justify-between gap-3 text-primary">
          <span className="shrink-0 font-bold text-14">{name}</span>
          <ShrinkText className="font-bold text-14">{amount}</ShrinkText>
        </span>
        {(fullName || worth) && (
          <span className="flex justify-between gap-3">
            <span className="truncate">{fullName}</span>
            <bdi className="shrink-0">{worth}</bdi>
          </span>
        )}
        {note && (
          <span className="flex justify-between gap-3 text-11 text-tertiary">
            <span className="min-w-0">{note.label}</span>
            <bdi className="shrink-0">{note.value}</bdi>
          </span>
        )}
      </span>
    </PressableSurface>
  );
}
