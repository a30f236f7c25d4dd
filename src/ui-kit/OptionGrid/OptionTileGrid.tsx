import type { LucideIcon } from 'lucide-react';
import { ChoiceButton } from '../ChoiceButton/ChoiceButton';
import { Icon } from '../Icon';

interface OptionTile {
  icon: LucideIcon;
  label: string;
  selected: boolean;
  onClick: () => void;
}

/**
 * Grid of a few options that are best explained by an icon. The caller decides whether one or
 * several can be selected.
 */
export const OptionTileGrid = ({ items }: { items: readonly OptionTile[] }) => (
  <div className="grid grid-cols-2 gap-3">
    {items.map(({ icon, label, selected, onClick }) => (
      <ChoiceButton
        key={label}
        selected={selected}
        onClick={onClick}
        className="flex min-h-16 flex-col items-center justify-center gap-1.5 rounded-[10px] border p-2 text-12"
      >
        <Icon icon={icon} />
        <span className="line-clamp-2">{label}</span>
      </ChoiceButton>
    ))}
  </div>
);
