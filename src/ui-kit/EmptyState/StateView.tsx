import type { ReactNode } from 'react';
import { Illustration, type IllustrationName } from '../Illustration/Illustration';

interface StateViewProps {
  /** One of the kit's drawings, or a picture of one's own. */
  picture: IllustrationName | Exclude<ReactNode, string>;
  text: ReactNode;
  /** What can be done about it: a `Button`. */
  action?: ReactNode;
  /** For a small place, such as a card or a sheet. */
  compact?: boolean | undefined;
  className?: string | undefined;
}

/** A picture and a line of text where content would be. */
export function StateView({
  picture,
  text,
  action,
  compact = false,
  className = 'py-6',
}: StateViewProps) {
  return (
    <div
      className={`flex flex-col items-center justify-center px-4 text-center text-secondary ${compact ? 'gap-2 text-11' : 'gap-3 font-medium text-12'} ${className}`}
    >
      {typeof picture === 'string' ? (
        <Illustration name={picture as IllustrationName} size={compact ? 40 : 64} />
      ) : (
        picture
      )}
      <p>{text}</p>
      {action}
    </div>
  );
}
