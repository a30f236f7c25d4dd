import type { LucideIcon } from 'lucide-react';
import { Choice } from '../Choice/Choice';
import { Icon } from '../Icon';

interface OptionTile {
  icon: LucideIcon;
  label: string;
  selected: boolean;
  onClick: () => void;
}

/** A few choices that a picture explains best. Whether one or several are chosen is the owner's rule. */
export const OptionTileGrid = ({ items }: { items: readonly OptionTile[] }) => (
  <div className="grid grid-cols-2 gap-3">
    {items.map(({ icon, label, selected, onClick }) => (
      <Choice
        key={label}
        chosen={selected}
        onClick={onClick}
        className="flex min-h-16 flex-col items-center justify-center gap-1.5 rounded-[10px] border p-2 text-12"
      >
        <Icon icon={icon} />
        <span className="line-clamp-2">{label}</span>
      </Choice>
    ))}
  </div>
);
