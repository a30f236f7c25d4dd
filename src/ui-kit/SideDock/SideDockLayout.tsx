import { type CSSProperties, type ReactNode, use, useSyncExternalStore } from 'react';
import { type SideDock, SideDockContext } from './SideDockContext';

/** Width of the dock's column in pixels, without its margins. */
const COLUMN_WIDTH = 72;
const MARGIN = 8;
const MIN_DOCK_HEIGHT = 76;

const watchWidth = (listener: () => void) => {
  window.addEventListener('resize', listener);
  return () => window.removeEventListener('resize', listener);
};

/** Returns the top of the dock's column in pixels, below all obstacles. */
function topBelowObstacles({ side, obstacles }: SideDock, width: number): number {
  const left = side === 'left' ? MARGIN : width - MARGIN - COLUMN_WIDTH;
  const overlapping = obstacles.filter((box) => box.left < left + COLUMN_WIDTH && box.right > left);
  return Math.max(0, ...overlapping.map((box) => box.bottom + MARGIN));
}

interface SideDockLayoutProps {
  page: ReactNode;
  /** Displayed at the bottom of the column beside the page. */
  dock: ReactNode;
}

/**
 * Displays a dock beside the page, at the edge set in `SideDockContext`. The page keeps its state
 * when the dock appears or disappears.
 */
export function SideDockLayout({ page, dock }: SideDockLayoutProps) {
  const settings = use(SideDockContext);
  const width = useSyncExternalStore(watchWidth, () => window.innerWidth);
  const { side } = settings;
  const isDocked = side !== 'none';

  const inset = `--inset-${side}`;
  const pageStyle: CSSProperties = isDocked
    ? { [side]: `max(${COLUMN_WIDTH + 2 * MARGIN}px, var(${inset}))` }
    : {};
  const columnStyle: CSSProperties = {
    [side]: MARGIN,
    width: COLUMN_WIDTH,
    top: `clamp(0px, max(var(--inset-top) + ${MARGIN}px, ${topBelowObstacles(settings, width)}px), max(0px, 100% - ${MIN_DOCK_HEIGHT}px))`,
    bottom: 'max(12px, env(keyboard-inset-height, 0px))',
  };
  return (
    <div className="relative size-full">
      <div className="absolute inset-0" style={pageStyle}>
        {/* The dock's column already covers the safe area at this edge, so the page needs no inset. */}
        <div
          className="size-full"
          style={isDocked ? ({ [inset]: '0px' } as CSSProperties) : undefined}
        >
          {page}
        </div>
      </div>
      {isDocked && (
        <div className="absolute flex flex-col items-center justify-end" style={columnStyle}>
          {dock}
        </div>
      )}
    </div>
  );
}
