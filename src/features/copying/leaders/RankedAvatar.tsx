import { Avatar } from '@/ui-kit/Avatar/Avatar';

interface RankedAvatarProps {
  readonly source: string;
  readonly name: string;
  /** From 0 on; the first three wear their place. */
  readonly rank: number;
}

const MEDALS = ['var(--color-part-1)', 'var(--color-part-4)', 'var(--color-part-5)'];

/** Who stands where in a list of followers. */
export function RankedAvatar({ source, name, rank }: RankedAvatarProps) {
  const medal = MEDALS[rank];
  return (
    <span className="relative grid size-8 shrink-0 place-items-center">
      <span style={{ borderColor: medal }} className={medal ? 'rounded-full border p-px' : ''}>
        <Avatar source={source} name={name} size={28} />
      </span>
      {medal && (
        <span
          style={{ background: medal }}
          className="absolute -bottom-1 rounded-full px-1.5 font-bold text-10 text-black leading-3"
        >
          {rank + 1}
        </span>
      )}
    </span>
  );
}
