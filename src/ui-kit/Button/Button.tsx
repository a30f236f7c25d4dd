import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { ShrinkText } from '../ShrinkText/ShrinkText';
import { Spinner } from '../Spinner/Spinner';

/**
 * The narrowest phones have less padding, because two buttons in a row need the space for long
 * labels. `minText` is the smallest font size to which a long label shrinks.
 */
const SIZES = {
  extraLarge: { box: 'h-12 rounded-[10px] px-2 min-[360px]:px-4 text-16', icon: 20, minText: 12 },
  large: { box: 'h-11 rounded-[10px] px-2 min-[360px]:px-4 text-16', icon: 20, minText: 12 },
  medium: { box: 'h-10 rounded-[10px] px-2 min-[360px]:px-4 text-14', icon: 16, minText: 11 },
  small: {
    box: 'touch-target h-8 rounded-lg px-2 min-[360px]:px-4 text-14',
    icon: 14,
    minText: 11,
  },
  extraSmall: { box: 'touch-target h-7 rounded-lg px-3 text-12', icon: 12, minText: 10 },
};

const KINDS = {
  filled: 'bg-strong text-on-strong',
  outlined: 'border border-line-strong text-primary',
  tonal: 'bg-fill-strong text-primary',
  accent: 'bg-accent text-on-strong',
  /**
   * For buying and selling. White text would be unreadable on the amber of the palette for
   * colour-blind users.
   */
  rise: 'bg-rise text-white in-data-[vision=cvd]:text-black',
  fall: 'bg-fall text-white in-data-[vision=cvd]:text-black',
};

export type ButtonSize = keyof typeof SIZES;
export type ButtonKind = keyof typeof KINDS;

interface ButtonProps extends Omit<ComponentProps<'button'>, 'children'> {
  label: string;
  kind?: ButtonKind;
  size?: ButtonSize | undefined;
  /** `tight` fills the available width, `loose` is as wide as its content. */
  fit?: 'tight' | 'loose';
  /** Displays a spinner and ignores taps, but looks enabled. */
  loading?: boolean | undefined;
  /**
   * Displays a spinner, but still calls `onClick`, for example to show what the user has to wait
   * for.
   */
  loadingButTappable?: boolean | undefined;
  icon?: LucideIcon | undefined;
  /** Second line in a smaller font, such as the estimated cost of the order. */
  note?: string | null | undefined;
}

/** Disabled without `onClick`, unless it has `type="submit"` and submits the form around it. */
export function Button({
  label,
  kind = 'filled',
  size = 'large',
  fit = 'tight',
  loadingButTappable = false,
  loading = loadingButTappable,
  icon,
  note,
  onClick,
  className = '',
  ...props
}: ButtonProps) {
  const { box, icon: iconSize, minText } = SIZES[size];
  const disabled = props.disabled || (!onClick && props.type !== 'submit');
  const kindClasses = disabled ? 'bg-off text-off' : KINDS[kind];
  return (
    <PressableSurface
      data-testid="kpButton_materialButton"
      {...props}
      disabled={disabled}
      aria-busy={loading}
      onClick={(event) =>
        loading && !loadingButTappable ? event.preventDefault() : onClick?.(event)
      }
      className={`inline-flex min-w-0 items-center justify-center font-semibold ${box} ${kindClasses} ${fit === 'tight' ? 'w-full' : 'max-w-full shrink-0'} ${className}`}
    >
      {loading && <Spinner size={iconSize} className="absolute" />}
      <span
        className={`flex min-w-0 items-center justify-center gap-1.5 ${loading ? 'opacity-0' : ''}`}
      >
        {icon && <Icon icon={icon} size={iconSize} />}
        <span className="flex min-w-0 flex-col items-center">
          <ShrinkText min={minText}>{label}</ShrinkText>
          {note && <ShrinkText className="font-normal text-10 tabular-nums">{note}</ShrinkText>}
        </span>
      </span>
    </PressableSurface>
  );
}
