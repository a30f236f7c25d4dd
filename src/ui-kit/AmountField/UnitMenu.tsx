import { PopupMenu } from '../PopupMenu/PopupMenu';
import { UnitButton } from './AmountField';

interface UnitMenuProps {
  units: readonly { label: string; menuLabel?: string }[];
  selected: number;
  onSelect: (index: number) => void;
}

/**
 * Menu for the `trailing` of an `AmountField`, to choose between a few units, or between ways to
 * read the number.
 */
export function UnitMenu({ units, selected, onSelect }: UnitMenuProps) {
  const unit = units[selected]?.label ?? '';
  if (units.length < 2) return <UnitButton unit={unit} />;
  return (
    <PopupMenu
      trigger={<UnitButton unit={unit} onClick={() => {}} />}
      entries={units.map(({ label, menuLabel = label }, index) => ({
        label: menuLabel,
        selected: index === selected,
        onSelect: () => onSelect(index),
      }))}
    />
  );
}
