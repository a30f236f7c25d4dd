import { type ComponentType, type ReactNode, useEffect, useState } from 'react';

interface ExtraProps<Props> {
  readonly load: () => Promise<ComponentType<Props>>;
  /**
   * Returns the component if it is already loaded, so that the placeholder doesn't appear for a
   * moment.
   */
  readonly loaded: () => ComponentType<Props> | undefined;
  readonly placeholder: ReactNode;
  readonly given: Props;
}

function Extra<Props extends object>({ load, loaded, placeholder, given }: ExtraProps<Props>) {
  const [Part, setPart] = useState(loaded);
  useEffect(() => {
    if (!Part) void load().then((part) => setPart(() => part));
  }, [Part, load]);
  return Part ? <Part {...given} /> : placeholder;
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
      (loaded) => {
        part = loaded;
        return loaded;
      },
      () => {
        loading = undefined;
        return Nothing;
      },
    );
    return loading;
  };
  const loaded = () => part;
  return (props) => (
    <Extra load={loadOnce} loaded={loaded} placeholder={placeholder} given={props} />
  );
}
