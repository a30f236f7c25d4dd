import { useText } from '@/texts';

const LEVELS = [1, 2, 3, 4, 5];

const colourOf = (level: number) => {
  if (level >= 4) return 'bg-danger';
  return level === 3 ? 'bg-warning' : 'bg-success';
};

/** Shows how soon the position would be reduced if other traders can't cover their losses. */
export function AdlIndicator({ level }: { readonly level: number | null }) {
  const t = useText();
  const reached = level ?? 0;
  return (
    <span
      role="img"
      aria-label={`${t('trade_adlLevel')} ${reached}/${LEVELS.length}`}
      className="flex shrink-0 items-end gap-0.5"
    >
      {LEVELS.map((step) => (
        <span
          key={step}
          className={`h-3 w-0.5 rounded-full ${step <= reached ? colourOf(reached) : 'bg-fill-strong'}`}
        />
      ))}
    </span>
  );
}
