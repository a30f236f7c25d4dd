const SIZES = {
  extraLarge: 'min-h-12',
  large: 'min-h-11',
  medium: 'min-h-10',
  small: 'min-h-9',
};

export interface BoxLook {
  size?: keyof typeof SIZES | undefined;
  error?: string | undefined;
  disabled?: boolean | undefined;
}

/** The box that every typed or chosen text stands in. */
export function boxLook({ size = 'large', error, disabled = false }: BoxLook) {
  const border = error
    ? 'border-danger'
    : 'border-transparent has-[:is(input,textarea):focus]:border-accent';
  return `field-box flex items-center gap-2 rounded-[10px] border bg-fill px-3 transition-colors duration-150 ${SIZES[size]} ${border} ${disabled ? 'text-secondary opacity-60' : ''}`;
}
