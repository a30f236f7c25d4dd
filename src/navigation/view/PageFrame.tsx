/*
 * Renders one page of the stack as a section marked with the page's key, and loads its screen
 * inside it. The handle and the back layer reach the screen through context. Suspense covers the
 * time of loading, and a failed load or render ends at the error boundary, which calls
 * `forgetScreen` for the path.
 */
import { Activity, Suspense, use, useRef } from 'react';
import { BackLayerContext } from '@/ui-kit/overlays/BackLayer';
import { closePage } from '../navigate';
import { forgetScreen, loadScreen } from '../routes/screens';
import type { Page } from '../stack/Page';
import { PageContext } from './PageContext';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';
import { usePageFocus } from './usePageFocus';

function Screen({ path, args }: Pick<Page, 'path' | 'args'>) {
  // Suspends until the screen is loaded, so `loadScreen` has to return the same promise for a path
  // on each render; a new one would suspend again.
  const Content = use(loadScreen(path));
  return <Content {...args} />;
}

interface PageFrameProps {
  readonly page: Page;
  readonly isOnTop: boolean;
  readonly isVisible: boolean;
  /** On its way in: a second tap that was meant for the last page does nothing here. */
  readonly isArriving: boolean;
}

/** One page of the stack. Covered, it keeps its state and scroll position while its effects rest. */
export function PageFrame({ page, isOnTop, isVisible, isArriving }: PageFrameProps) {
  const element = useRef<HTMLElement>(null);
  usePageFocus(element, isOnTop);
  const handle = {
    location: page.location,
    isOnTop,
    close: (value?: unknown) => void closePage(page.key, value),
  };
  // Without a background of its own, a `fadeOverlay` page lets the page below show through.
  const isOpaque = page.row.transition !== 'fadeOverlay';
  return (
    <Activity mode={isVisible ? 'visible' : 'hidden'}>
      <section
        ref={element}
        data-page={page.key}
        tabIndex={-1}
        inert={!isOnTop}
        className={`absolute inset-0 contain-strict outline-none ${isOpaque ? 'bg-page' : ''} ${isArriving ? 'pointer-events-none' : ''}`}
      >
        <PageContext value={handle}>
          <BackLayerContext value={page.back}>
            <ScreenErrorBoundary onFailure={() => forgetScreen(page.path)}>
              <Suspense>
                <Screen path={page.path} args={page.args} />
              </Suspense>
            </ScreenErrorBoundary>
          </BackLayerContext>
        </PageContext>
      </section>
    </Activity>
  );
}
