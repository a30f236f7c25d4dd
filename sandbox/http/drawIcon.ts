import type { icons, LucideProps } from 'lucide-react';

export type IconName = keyof typeof icons;

/**
 * Returns an icon as SVG. The libraries take long to load, so they are only imported when the first
 * icon is requested.
 */
export async function drawIcon(name: IconName, props: LucideProps): Promise<string> {
  const [{ icons }, { createElement }, { renderToStaticMarkup }] = await Promise.all([
    import('lucide-react'),
    import('react'),
    import('react-dom/server'),
  ]);
  return renderToStaticMarkup(createElement(icons[name], props));
}
