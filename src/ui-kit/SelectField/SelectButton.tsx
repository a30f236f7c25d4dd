import { ChevronDown } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import { type FieldBoxState, fieldBoxClasses } from '../Field/FieldBox';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { ShrinkText } from '../ShrinkText/ShrinkText';

export interface SharedSelectProps {
  /** Selected option, as text or an element. "" if nothing is selected. */
  value: ReactNode;
  placeholder?: string | undefined;
  size?: FieldBoxState['size'];
  disabled?: boolean | undefined;
  leading?: ReactNode;
  /** Replaces the arrow at the end, for example with a calendar icon. */
  trailing?: ReactNode;
}

interface SelectButtonProps
  extends SharedSelectProps,
    Omit<ComponentProps<typeof PressableSurface>, 'value' | 'disabled' | 'className'> {
  error: string | undefined;
}

/** Button that looks like a text field. */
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
      className={`group/select w-full text-start text-14 ${fieldBoxClasses({ size, error, disabled: props.disabled })}`}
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
