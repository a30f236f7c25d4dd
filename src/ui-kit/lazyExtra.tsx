import { type ComponentType, type ReactNode, useEffect, useState } from 'react';

interface ExtraProps<Props> {
  readonly load: () => Promise<ComponentType<Props>>;
  /** Once it is there, without a moment of the placeholder. */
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
 * A part that its page can do without: `placeholder` stands there until its script has come, and
 * nothing when that is lost; the next one asks for it anew. Keeps what few people see out of the first script.
 *
 * `Suspense` would show it only when nothing else is left to draw: with moving prices on a slow
 * phone that takes seconds.
 */
export function lazyExtra<Props extends object>(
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
