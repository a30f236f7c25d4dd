import { type ComponentType, lazy, type ReactNode, Suspense } from 'react';

const Nothing = () => null;

/**
 * A part that its page can do without: `placeholder` stands there until its script has come, and
 * nothing when that is lost. Keeps what few people see out of the first script.
 */
export function lazyExtra<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  placeholder?: ReactNode,
): ComponentType<Props> {
  const Part = lazy(async () => ({ default: await load().catch(() => Nothing) }));
  return (props) => (
    <Suspense fallback={placeholder}>
      <Part {...props} />
    </Suspense>
  );
}
