import { Avatar } from '@/ui-kit/Avatar/Avatar';

interface RankedAvatarProps {
  readonly source: string;
  readonly name: string;
  /** Zero-based. The first three get a medal with their place. */
  readonly rank: number;
}

const MEDALS = ['var(--color-part-1)', 'var(--color-part-4)', 'var(--color-part-5)'];

/** Picture of a user in a ranked list. */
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
