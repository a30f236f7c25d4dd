import { type ComponentType, use } from 'react';
import { markSettled, noteWait } from '@/lib/markSettled';
import { PageBackContext } from '@/ui-kit/NavigationBar/PageBackContext';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';

interface PartProps<Props> {
  readonly load: () => Promise<ComponentType<Props>>;
  readonly given: Props;
}

function Part<Props extends object>({ load, given }: PartProps<Props>) {
  const Content = use(load());
  return <Content {...given} />;
}

/**
 * A part of a screen with a script of its own, for a `Suspense` below the screen's bar. What React's
 * `lazy` has failed to load stays lost until the app is started again: here "try again" loads it anew.
 */
export function lazyPart<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ComponentType<Props> {
  let loading: Promise<ComponentType<Props>> | undefined;
  const loadOnce = () => {
    loading ??= noteWait(markSettled(load()));
    return loading;
  };
  const forget = () => {
    loading = undefined;
  };
  return (props) => (
    <PageBackContext value={null}>
      <ScreenErrorBoundary onFailure={forget}>
        <Part load={loadOnce} given={props} />
      </ScreenErrorBoundary>
    </PageBackContext>
  );
}
