import { type MouseEvent, memo, useEffect, useState } from 'react';
import { directionOf } from '@/lib/text/directionOf';
import { drawSoon } from '../frames/drawSoon';
import { closeMarkdown } from './closeMarkdown';
import { renderMarkdown } from './renderMarkdown';
import { splitBlocks } from './splitBlocks';
import './markdown.css';

/** So many parts are drawn at a time: a long text, all at once, would hold up a slow phone. */
const AT_ONCE = 8;

interface MarkdownProps {
  /** From whoever: it can do nothing but be read, and lead to web pages. */
  text: string;
  /** More of it is on its way. */
  isGrowing?: boolean;
  /** Gets the address of a link that was tapped: "https:" or "http:". */
  onLink: (address: string) => void;
  className?: string;
}

/** A text with headings, lists, tables and links, also while it is being written. */
export function Markdown({ text, isGrowing = false, onLink, className = '' }: MarkdownProps) {
  const [blocks, setBlocks] = useState(() => splitBlocks(text));
  if (blocks.text !== text) setBlocks(splitBlocks(text, blocks));
  const { finished, last } = blocks;
  const count = finished.length + 1;
  const [drawn, setDrawn] = useState(AT_ONCE);
  useEffect(
    () => (drawn < count ? drawSoon(() => setDrawn(drawn + AT_ONCE)) : undefined),
    [drawn, count],
  );
  const openLink = (event: MouseEvent) => {
    const link = event.target instanceof Element && event.target.closest('a');
    if (!link) return;
    event.preventDefault();
    // A half-written address leads elsewhere than the whole one.
    const isWhole = !link.closest('[data-growing]');
    if (isWhole && link.href) onLink(link.href);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the links inside are what is tapped
    // biome-ignore lint/a11y/useKeyWithClickEvents: a link that is entered clicks by itself
    <div onClick={openLink} className={`markdown ${className}`}>
      {[...finished, last].slice(0, drawn).map((block, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: parts are only added, at the end
        <Block key={index} text={block} isGrowing={isGrowing && index === finished.length} />
      ))}
    </div>
  );
}

interface BlockProps {
  text: string;
  isGrowing: boolean;
}

/** With each new word there are hundreds of finished parts that needn't even be looked at. */
const Block = memo(({ text, isGrowing }: BlockProps) => (
  <div
    data-growing={isGrowing || undefined}
    dir={directionOf(text)}
    className="html-text"
    // biome-ignore lint/security/noDangerouslySetInnerHtml: it has just been cleaned
    dangerouslySetInnerHTML={{ __html: renderMarkdown(isGrowing ? closeMarkdown(text) : text) }}
  />
));
