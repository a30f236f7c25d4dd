import { ChevronDown } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import { type BoxLook, boxLook } from '../Field/FieldBox';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { ShrinkText } from '../ShrinkText/ShrinkText';

export interface SelectLook {
  /** What is chosen, as it reads or is drawn; "" for nothing yet. */
  value: ReactNode;
  placeholder?: string | undefined;
  size?: BoxLook['size'];
  disabled?: boolean | undefined;
  leading?: ReactNode;
  /** In place of the arrow: a calendar. */
  trailing?: ReactNode;
}

interface SelectButtonProps
  extends SelectLook,
    Omit<ComponentProps<typeof PressableSurface>, 'value' | 'disabled' | 'className'> {
  error: string | undefined;
}

/** A button that looks like a field. */
export function SelectButton({
  value,
  placeholder,
  size,
  leading,
  trailing,
  error,
  ...props
}: SelectButtonProps) {
  return (
    <PressableSurface
      role="combobox"
      {...props}
      className={`group/select w-full text-start text-14 ${boxLook({ size, error, disabled: props.disabled })}`}
    >
      {leading}
      <ShrinkText min={11} className={`flex-1 ${value ? '' : 'text-hint'}`}>
        {value || placeholder}
      </ShrinkText>
      {trailing ?? (
        <Icon
          icon={ChevronDown}
          size={18}
          className="text-tertiary transition-transform duration-200 group-aria-expanded/select:rotate-180"
        />
      )}
    </PressableSurface>
  );
}
