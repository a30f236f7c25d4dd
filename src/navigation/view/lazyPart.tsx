import { type ComponentType, use } from 'react';
import { markSettled, trackScriptLoad } from '@/lib/scriptLoading';
import { PageBackContext } from '@/ui-kit/NavigationBar/PageBackContext';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';

interface PartProps<Props> {
  readonly load: () => Promise<ComponentType<Props>>;
  readonly partProps: Props;
}

function Part<Props extends object>({ load, partProps }: PartProps<Props>) {
  const Content = use(load());
  return <Content {...partProps} />;
}

/**
 * Loads a part of a screen from a script of its own. Place it in a `Suspense` below the screen's
 * navigation bar. Unlike React's `lazy`, which never loads a failed script again, this does when
 * the user taps "Try again".
 */
export function lazyPart<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ComponentType<Props> {
  let loading: Promise<ComponentType<Props>> | undefined;
  const loadOnce = () => {
    loading ??= trackScriptLoad(markSettled(load()));
    return loading;
  };
  const forget = () => {
    loading = undefined;
  };
  return (props) => (
    <PageBackContext value={null}>
      <ScreenErrorBoundary onFailure={forget}>
        <Part load={loadOnce} partProps={props} />
      </ScreenErrorBoundary>
    </PageBackContext>
  );
}
