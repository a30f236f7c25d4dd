import { PopupMenu } from '../PopupMenu/PopupMenu';
import { UnitButton } from './AmountField';

interface UnitMenuProps {
  units: readonly { label: string; menuLabel?: string }[];
  selected: number;
  onSelect: (index: number) => void;
}

/** As the `trailing` of an `AmountField`: a few units, or ways to read the number, to choose from. */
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
