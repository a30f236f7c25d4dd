import { type ComponentType, type ReactNode, useEffect, useState } from 'react';

interface LazyPartProps<Props> {
  readonly load: () => Promise<ComponentType<Props>>;
  /**
   * Returns the component if it is already loaded, so that the placeholder doesn't appear for a
   * moment.
   */
  readonly getLoaded: () => ComponentType<Props> | undefined;
  readonly placeholder: ReactNode;
  readonly componentProps: Props;
}

function LazyPart<Props extends object>({
  load,
  getLoaded,
  placeholder,
  componentProps,
}: LazyPartProps<Props>) {
  const [Part, setPart] = useState(getLoaded);
  useEffect(() => {
    if (!Part) void load().then((part) => setPart(() => part));
  }, [Part, load]);
  return Part ? <Part {...componentProps} /> : placeholder;
}

const Nothing = () => null;

/**
 * Returns a component that is loaded on demand, for parts that few users see and that the page can
 * do without. Displays `placeholder` until the script is loaded, and nothing if that fails; the
 * next instance tries again.
 *
 * `Suspense` would display the part only when React has nothing else to render. With moving prices
 * on a slow phone, that takes seconds.
 */
export function lazyComponent<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  placeholder: ReactNode = null,
): ComponentType<Props> {
  let part: ComponentType<Props> | undefined;
  let loading: Promise<ComponentType<Props>> | undefined;
  const loadOnce = () => {
    loading ??= load().then(
      (component) => {
        part = component;
        return component;
      },
      () => {
        loading = undefined;
        return Nothing;
      },
    );
    return loading;
  };
  const getLoaded = () => part;
  return (props) => (
    <LazyPart
      load={loadOnce}
      getLoaded={getLoaded}
      placeholder={placeholder}
      componentProps={props}
    />
  );
}
