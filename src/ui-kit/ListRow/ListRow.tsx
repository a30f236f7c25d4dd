import type { ReactNode } from 'react';
import { EndArrow } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface ListRowProps {
  title: ReactNode;
  /** Second line, in a smaller font. */
  description?: ReactNode;
  /** Shown before the title, such as an icon, a coin or an avatar. */
  leading?: ReactNode;
  /** Current value, shown before the arrow. */
  value?: ReactNode;
  /** Makes the whole row a button. */
  onClick?: (() => void) | undefined;
  /** Whether there is an arrow at the end. By default, every row with `onClick` has one. */
  arrow?: boolean;
  /** Separate control at the end of the row, such as a switch or an icon button. */
  action?: ReactNode;
  disabled?: boolean;
  /** Replaces the default padding at the sides. Can also add a line below. */
  className?: string;
}

/**
 * Row of a list or a settings page. At least 52 pixels high, and higher if its texts need more
 * space.
 */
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
      {/* A value that needs more than half of the row moves to a line of its own. */}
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
  const rowClassName = `flex min-h-13 min-w-0 flex-1 items-center gap-3 py-2.5 text-start ${className}`;
  const row = onClick ? (
    <PressableSurface
      onClick={onClick}
      disabled={disabled}
      className={`-outline-offset-2 ${rowClassName} disabled:text-hint`}
    >
      {content}
    </PressableSurface>
  ) : (
    <div className={rowClassName}>{content}</div>
  );
  return (
    <div className={`flex items-center ${action ? 'pe-4' : ''}`}>
      {row}
      {action}
    </div>
  );
}
