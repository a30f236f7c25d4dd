import { useText } from '@/texts';

interface DesignDotsProps {
  readonly designs: readonly { readonly value: string }[];
  readonly value: string;
  readonly onChange: (value: string) => void;
}

/**
 * Dots below swipeable posters, one for each design. A tap on a dot selects its design, for users
 * who can't swipe.
 */
export function DesignDots({ designs, value: selected, onChange }: DesignDotsProps) {
  const t = useText();
  return (
    <div className="flex h-8 justify-center">
      {designs.map(({ value }, index) => (
        <button
          type="button"
          key={value}
          aria-label={t('assets_posterDesign', { number: index + 1 })}
          aria-current={value === selected}
          onClick={() => onChange(value)}
          className="grid w-4 place-items-center rounded"
        >
          <span
            className={`rounded-full ${value === selected ? 'size-2 bg-accent' : 'size-1.25 bg-fill-strong'}`}
          />
        </button>
      ))}
    </div>
  );
}
