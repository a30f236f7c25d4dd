import { UserRound } from 'lucide-react';
import { Icon } from '../Icon';
import { Picture } from '../Picture/Picture';

interface AvatarProps {
  source: string | null | undefined;
  /** Its first letter is displayed if the user has no picture. */
  name?: string | null | undefined;
  size?: number;
}

/** Round picture of a user. Screen readers ignore it, so display the name next to it. */
export function Avatar({ source, name, size = 36 }: AvatarProps) {
  const [letter] = name?.trim() ?? '';
  return (
    <Picture
      source={source}
      store="avatar"
      fit="cover"
      size={size}
      className="rounded-full"
      loading={<span className="absolute inset-0 bg-fill-strong" />}
      missing={
        <span
          aria-hidden="true"
          style={{ fontSize: size * 0.42 }}
          className="absolute inset-0 grid place-items-center bg-fill-strong font-semibold text-secondary leading-none"
        >
          {letter?.toUpperCase() ?? <Icon icon={UserRound} size={size * 0.55} />}
        </span>
      }
    />
  );
}
