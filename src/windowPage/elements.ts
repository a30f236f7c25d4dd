/**
 * Builds DOM elements directly, with no state kept between calls. The HTML builder leaves out
 * absent parts, so callers can write `condition && element` in its arguments. Icon buttons combine
 * both builders: the icon's path data becomes an SVG inside a `button` element.
 */
type Content = Node | string | null | undefined | false;

/** Creates an HTML element: `createHtmlElement('p', 'notice', text)`. */
export function createHtmlElement<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className: string,
  ...content: readonly Content[]
): HTMLElementTagNameMap[Tag] {
  const element = document.createElement(tag);
  element.className = className;
  // `append` would turn `null`, `undefined` and `false` into visible text. Strings become text
  // nodes, so markup in them isn't parsed.
  element.append(
    ...content.filter((part) => part !== null && part !== undefined && part !== false),
  );
  return element;
}

const SVG = 'http://www.w3.org/2000/svg';

/** Creates an SVG element. Each key of `lines` is the CSS class that colours the path. */
export function createSvg(
  size: readonly [number, number],
  lines: Readonly<Record<string, string>>,
) {
  // Needs the SVG namespace: `createElement('svg')` would create an unknown HTML element that
  // draws nothing.
  const svg = document.createElementNS(SVG, 'svg');
  svg.setAttribute('viewBox', `0 0 ${size.join(' ')}`);
  for (const [className, line] of Object.entries(lines)) {
    const path = document.createElementNS(SVG, 'path');
    // `className` of an SVG element isn't a plain string, hence the attribute.
    path.setAttribute('class', className);
    path.setAttribute('d', line);
    svg.append(path);
  }
  return svg;
}

const ICONS = {
  add: 'M8 3v10M3 8h10',
  settings:
    'M2 5h7m4 0h1M2 11h1m4 0h7M9 5a2 2 0 1 0 4 0a2 2 0 1 0-4 0M3 11a2 2 0 1 0 4 0a2 2 0 1 0-4 0',
  one: 'M3 6h10v4H3z',
  several: 'M3 4h10M3 8h10M3 12h10',
  fold: 'M13 3v10M3 8h7M7 5l3 3-3 3',
  unfold: 'M5 3v10M3 6h4v4H3zM11 2v11M9 4h4v6H9z',
  close: 'M4 4l8 8M12 4l-8 8',
  previous: 'M10 3 5 8l5 5',
  next: 'M6 3l5 5-5 5',
} as const;

interface ButtonOptions {
  readonly icon: keyof typeof ICONS;
  readonly label: string;
  /** Shows the label next to the icon. Otherwise only screen readers read it. */
  readonly showsLabel?: boolean;
  readonly disabled?: boolean;
  readonly onClick: () => void;
}

export function createIconButton({
  icon,
  label,
  showsLabel = false,
  disabled = false,
  onClick,
}: ButtonOptions) {
  const element = createHtmlElement(
    'button',
    `tool ${icon}`,
    createSvg([16, 16], { line: ICONS[icon] }),
    showsLabel && createHtmlElement('span', 'caption', label),
  );
  // The default type, `submit`, would submit a surrounding form.
  element.type = 'button';
  element.disabled = disabled;
  // Names the button even when it contains only the icon.
  element.ariaLabel = label;
  element.addEventListener('click', onClick);
  return element;
}
