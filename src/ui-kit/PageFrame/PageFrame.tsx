import type { ReactNode, TouchEvent } from 'react';
import { PullToRefresh } from '../PullToRefresh/PullToRefresh';

interface PageFrameProps {
  /** The `NavigationBar`; a page without one keeps clear of the status bar itself. */
  bar?: ReactNode;
  children: ReactNode;
  /** Stays at the bottom while the content scrolls: the page's main button. */
  footer?: ReactNode;
  /** `none` for content that reaches the edges, such as rows and pictures. */
  padding?: 'sides' | 'none';
  /**
   * False for content that scrolls itself, such as a `PagedRefreshList`: its scroller is a
   * `page-scroller` and keeps its last row clear of `--inset-bottom`.
   */
  scroll?: boolean;
  /** Loads the page anew when it is drawn down; failed when it answers `false` or throws. */
  onRefresh?: () => Promise<unknown>;
}

const isTextField = (target: EventTarget | null) =>
  target instanceof HTMLElement && target.matches('input, textarea');

/** As in every app: whoever starts to scroll is done with typing. */
function closeKeyboard({ target }: TouchEvent) {
  const focused = document.activeElement;
  if (isTextField(focused) && !isTextField(target)) (focused as HTMLElement).blur();
}

/** The frame of a screen: its bar, the content that scrolls under it, and a footer. */
export function PageFrame({
  bar,
  children,
  footer,
  padding = 'sides',
  scroll = true,
  onRefresh,
}: PageFrameProps) {
  const scrolls = scroll && !onRefresh;
  const sides = padding === 'sides' ? 'px-4' : '';
  const inset = scrolls ? 'pb-[max(16px,var(--inset-bottom))]' : '';
  const bottom = footer ? '[--inset-bottom:0px]' : inset;
  return (
    <div className="page-frame flex h-full flex-col bg-page pr-(--inset-right) pl-(--inset-left)">
      {bar}
      <main
        // A page of mere text holds nothing else that the keyboard could scroll it by.
        tabIndex={scrolls ? 0 : undefined}
        onTouchMove={closeKeyboard}
        className={`min-h-0 flex-1 ${bar ? '' : 'pt-(--inset-top)'} ${bottom} ${onRefresh ? '' : sides} ${scrolls ? 'page-scroller overflow-y-auto overscroll-contain' : 'flex flex-col'}`}
      >
        {onRefresh ? (
          <PullToRefresh onRefresh={onRefresh}>
            <div className={sides}>{children}</div>
          </PullToRefresh>
        ) : (
          children
        )}
      </main>
      {footer && (
        <footer className="shrink-0 bg-page px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
          {footer}
        </footer>
      )}
    </div>
  );
}
