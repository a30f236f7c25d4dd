import { Activity, Suspense, use, useDeferredValue, useRef } from 'react';
import { PageBackContext } from '@/ui-kit/NavigationBar/PageBackContext';
import { OverlayLayer } from '@/ui-kit/overlays/OverlayLayer';
import { closePage } from '../navigate';
import { pressBack } from '../pressBack';
import { forgetScreen, loadScreen } from '../routes/screens';
import { LoadingPage } from '../screens/LoadingPage';
import type { Page } from '../stack/Page';
import { PageContext } from './PageContext';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';
import { usePageFocus } from './usePageFocus';
import { usePageTitle } from './usePageTitle';

function Screen({ path, args }: Pick<Page, 'path' | 'args'>) {
  const Content = use(loadScreen(path));
  return <Content {...args} />;
}

interface StackedPageProps {
  readonly page: Page;
  readonly isFirst: boolean;
  readonly isOnTop: boolean;
  readonly isVisible: boolean;
  /**
   * Whether the page is still moving in. It ignores taps until then: the second half of a double
   * tap was meant for the previous page.
   */
  readonly isArriving: boolean;
}

/**
 * A page of the stack. While it is covered, it keeps its state and scroll position, but its effects
 * are stopped.
 */
export function StackedPage({ page, isFirst, isOnTop, isVisible, isArriving }: StackedPageProps) {
  const element = useRef<HTMLElement>(null);
  // Start the animation before the screen is rendered, which can take long on a slow phone.
  const canRenderScreen = useDeferredValue(true, !isArriving);
  usePageFocus(element, isOnTop);
  usePageTitle(element, isOnTop, page.location);
  const handle = {
    key: page.key,
    closed: page.result.promise,
    location: page.location,
    isOnTop,
    canClose: !isFirst,
    close: (value?: unknown) => void closePage(page.key, value),
  };
  return (
    <Activity mode={isVisible ? 'visible' : 'hidden'}>
      {/* biome-ignore lint/a11y/useSemanticElements: `fieldset` is only meant for forms */}
      <section
        role="group"
        ref={element}
        data-page={page.key}
        tabIndex={-1}
        inert={!isOnTop}
        className={`absolute inset-0 contain-strict bg-page outline-none ${isArriving ? 'pointer-events-none' : ''}`}
      >
        <PageContext value={handle}>
          <OverlayLayer layer={page.backLayer}>
            <PageBackContext value={isFirst ? null : () => void pressBack()}>
              <ScreenErrorBoundary onFailure={() => forgetScreen(page.path)}>
                <Suspense fallback={<LoadingPage />}>
                  {canRenderScreen ? <Screen path={page.path} args={page.args} /> : <LoadingPage />}
                </Suspense>
              </ScreenErrorBoundary>
            </PageBackContext>
          </OverlayLayer>
        </PageContext>
      </section>
    </Activity>
  );
}
