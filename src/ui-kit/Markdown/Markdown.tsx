import { type MouseEvent, memo, useEffect, useState } from 'react';
import { textDirectionOf } from '@/lib/text/textDirectionOf';
import { renderInOwnTask } from '../frames/renderInOwnTask';
import { completeMarkdown } from './completeMarkdown';
import { renderMarkdown } from './renderMarkdown';
import { splitBlocks } from './splitBlocks';
import './markdown.css';

/**
 * Number of blocks that are rendered at a time. A long text would otherwise freeze a slow phone.
 */
const BLOCKS_PER_STEP = 8;

interface MarkdownProps {
  /**
   * May come from an untrusted source: only formatted text and links to web pages are displayed.
   */
  text: string;
  /** Whether more text will follow. */
  isGrowing?: boolean;
  /** Called with the URL of a tapped link, which starts with "https:" or "http:". */
  onLink: (url: string) => void;
  className?: string;
}

/**
 * Text with headings, lists, tables and links. Can be displayed while it is still being written.
 */
export function Markdown({ text, isGrowing = false, onLink, className = '' }: MarkdownProps) {
  const [blocks, setBlocks] = useState(() => splitBlocks(text));
  if (blocks.text !== text) setBlocks(splitBlocks(text, blocks));
  const { finished, last } = blocks;
  const count = finished.length + 1;
  const [renderedCount, setRenderedCount] = useState(BLOCKS_PER_STEP);
  useEffect(
    () =>
      renderedCount < count
        ? renderInOwnTask(() => setRenderedCount(renderedCount + BLOCKS_PER_STEP))
        : undefined,
    [renderedCount, count],
  );
  const openLink = (event: MouseEvent) => {
    const link = event.target instanceof Element && event.target.closest('a');
    if (!link) return;
    event.preventDefault();
    // The last block may contain an incomplete URL, which leads to another page.
    const isComplete = !link.closest('[data-growing]');
    if (isComplete && link.href) onLink(link.href);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only the links inside react to taps
    // biome-ignore lint/a11y/useKeyWithClickEvents: Enter on a link triggers a click
    <div onClick={openLink} className={`markdown ${className}`}>
      {[...finished, last].slice(0, renderedCount).map((block, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: blocks are only added, at the end
        <Block key={index} text={block} isGrowing={isGrowing && index === finished.length} />
      ))}
    </div>
  );
}

interface BlockProps {
  text: string;
  isGrowing: boolean;
}

/** Memoized, as the text grows word by word, while hundreds of blocks may be finished. */
const Block = memo(({ text, isGrowing }: BlockProps) => (
  <div
    data-growing={isGrowing || undefined}
    dir={textDirectionOf(text)}
    className="html-text"
    // biome-ignore lint/security/noDangerouslySetInnerHtml: `renderMarkdown` sanitizes the HTML
    dangerouslySetInnerHTML={{ __html: renderMarkdown(isGrowing ? completeMarkdown(text) : text) }}
  />
));
