import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { Picture } from '@/ui-kit/Picture/Picture';
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import type { AvatarPicture } from '../queries';

const GRID = 'grid grid-cols-4 gap-3';

interface AvatarGridProps {
  readonly avatars: readonly AvatarPicture[];
  readonly isSelected: (avatar: AvatarPicture) => boolean;
  readonly onTap: (avatar: AvatarPicture) => void;
  /** First cell of the grid, before the pictures. */
  readonly first?: ReactNode;
  /** Renders a badge on top of a picture. */
  readonly badge?: (avatar: AvatarPicture) => ReactNode;
}

/** Avatar pictures to choose from, four in a row. */
export function AvatarGrid({ avatars, isSelected, onTap, first, badge }: AvatarGridProps) {
  const t = useText();
  return (
    <div className={GRID}>
      {first}
      {avatars.map((avatar, index) => (
        <ChoiceButton
          key={avatar.id + avatar.avatarUrl}
          selected={isSelected(avatar)}
          aria-label={t('mine_avatarNumber', { number: index + 1 })}
          onClick={() => onTap(avatar)}
          className="relative aspect-square rounded-2xl border-2 p-0.5"
        >
          <Picture
            source={avatar.avatarUrl}
            store="avatar"
            fit="cover"
            className="size-full rounded-xl"
          />
          {badge?.(avatar)}
        </ChoiceButton>
      ))}
    </div>
  );
}

export const AvatarGridSkeleton = () => (
  <Skeleton className={`${GRID} p-4`}>
    {repeat(8, <SkeletonBlock className="aspect-square w-full rounded-2xl" />)}
  </Skeleton>
);
