import type { ReactNode } from 'react';
import { EndArrow } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface ListRowProps {
  title: ReactNode;
  /** A second line, smaller. */
  description?: ReactNode;
  /** Before the title: an icon, a coin, an avatar. */
  leading?: ReactNode;
  /** What is set now, before the arrow. */
  value?: ReactNode;
  /** The whole row is tapped. */
  onClick?: (() => void) | undefined;
  /** The arrow of a row that leads on: by default every row that is tapped has one. */
  arrow?: boolean;
  /** At the end, with a life of its own: a switch, an icon button. */
  action?: ReactNode;
  disabled?: boolean;
  /** For the space at its sides, where 16 isn't right, and for a line below it. */
  className?: string;
}

/** A line of a list or a settings page: at least 52 high, and as high as its texts need. */
export function ListRow({
  title,
  description,
  leading,
  value,
  onClick,
  arrow = onClick !== undefined,
  action,
  disabled = false,
  className = 'px-4',
}: ListRowProps) {
  const content = (
    <>
      {leading}
      {/* A value that needs more than half of the row has a line of its own. */}
      <span className="flex min-w-0 flex-1 flex-wrap items-center gap-x-3 gap-y-0.5">
        <span className="wrap-anywhere min-w-0 flex-[1_1_45%]">
          <span className="block font-medium text-14">{title}</span>
          {description && (
            <span className="mt-0.5 block text-12 text-secondary">{description}</span>
          )}
        </span>
        {value !== undefined && (
          <span className="ms-auto max-w-full text-end text-12 text-secondary tabular-nums">
            <bdi>{value}</bdi>
          </span>
        )}
      </span>
      {arrow && <EndArrow className="-ms-1 text-tertiary" />}
    </>
  );
  const look = `flex min-h-13 min-w-0 flex-1 items-center gap-3 py-2.5 text-start ${className}`;
  const row = onClick ? (
    <PressableSurface
      onClick={onClick}
      disabled={disabled}
      className={`-outline-offset-2 ${look} disabled:text-hint`}
    >
      {content}
    </PressableSurface>
  ) : (
    <div className={look}>{content}</div>
  );
  return (
    <div className={`flex items-center ${action ? 'pe-4' : ''}`}>
      {row}
      {action}
    </div>
  );
}
