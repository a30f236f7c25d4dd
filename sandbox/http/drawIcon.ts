import type { icons, LucideProps } from 'lucide-react';

export type IconName = keyof typeof icons;

/** As SVG. What draws it takes long to load, so it waits until a picture is asked for. */
export async function drawIcon(name: IconName, props: LucideProps): Promise<string> {
  const [{ icons }, { createElement }, { renderToStaticMarkup }] = await Promise.all([
    import('lucide-react'),
    import('react'),
    import('react-dom/server'),
  ]);
  return renderToStaticMarkup(createElement(icons[name], props));
}
