import type { ReactNode, TouchEvent } from 'react';
import { PullToRefresh } from '../PullToRefresh/PullToRefresh';

interface PageFrameProps {
  /** `NavigationBar` of the page. Without one, the content starts below the status bar. */
  bar?: ReactNode;
  children: ReactNode;
  /** Stays at the bottom while the content scrolls. For the main button of the page. */
  footer?: ReactNode;
  /** `none` for content that reaches the edges of the screen, such as rows and pictures. */
  padding?: 'sides' | 'none';
  /**
   * False for content that scrolls itself, such as a `PagedRefreshList`. Its scrolling element
   * needs the class `page-scroller`, and space for `--inset-bottom` below the last row.
   */
  scroll?: boolean;
  /**
   * Reloads the page when the user pulls it down. The refresh counts as failed if this resolves to
   * `false` or rejects.
   */
  onRefresh?: () => Promise<unknown>;
}

const isTextField = (target: EventTarget | null) =>
  target instanceof HTMLElement && target.matches('input, textarea');

/** Closes the keyboard when the user starts to scroll, as other apps do. */
function closeKeyboard({ target }: TouchEvent) {
  const focused = document.activeElement;
  if (isTextField(focused) && !isTextField(target)) (focused as HTMLElement).blur();
}

/** Frame of a screen: a bar, the scrolling content and a footer. */
export function PageFrame({
  bar,
  children,
  footer,
  padding = 'sides',
  scroll = true,
  onRefresh,
}: PageFrameProps) {
  const mainScrolls = scroll && !onRefresh;
  const sidePadding = padding === 'sides' ? 'px-4' : '';
  const bottomPadding = mainScrolls ? 'pb-[max(16px,var(--inset-bottom))]' : '';
  const bottomClassName = footer ? '[--inset-bottom:0px]' : bottomPadding;
  return (
    <div className="page-frame flex h-full flex-col bg-page pr-(--inset-right) pl-(--inset-left)">
      {bar}
      <main
        // Without it, a page that contains only text couldn't be scrolled with the keyboard.
        tabIndex={mainScrolls ? 0 : undefined}
        onTouchMove={closeKeyboard}
        className={`min-h-0 flex-1 ${bar ? '' : 'pt-(--inset-top)'} ${bottomClassName} ${onRefresh ? '' : sidePadding} ${mainScrolls ? 'page-scroller overflow-y-auto overscroll-contain' : 'flex flex-col'}`}
      >
        {onRefresh ? (
          <PullToRefresh onRefresh={onRefresh}>
            <div className={sidePadding}>{children}</div>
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
