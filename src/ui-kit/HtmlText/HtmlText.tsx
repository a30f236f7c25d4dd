import DOMPurify from 'dompurify';
import type { MouseEvent } from 'react';
import './html.css';

interface HtmlTextProps {
  /** From the exchange: only what is text, picture or layout is shown. */
  html: string;
  /** Gets the address of a link in the text that was tapped. */
  onLink: (address: string) => void;
  className?: string;
}

/** The app's own links too: whoever gets the address decides what it may do. */
const ADDRESSES = /^(?:(?:https?|tembix|external|mailto|tel):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i;

/** Colours that were chosen for a white page would be unreadable on a dark one. */
const withoutColours = (html: string) =>
  html.replace(/style\s*=\s*(["']).*?\1/gis, (style) =>
    style.replace(/color\s*:\s*[^;"']+;?/gi, ''),
  );

/** Notices and messages, in the app's own type and colours. */
export function HtmlText({ html, onLink, className = '' }: HtmlTextProps) {
  const safe = DOMPurify.sanitize(withoutColours(html), {
    USE_PROFILES: { html: true },
    ALLOWED_URI_REGEXP: ADDRESSES,
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea'],
  });
  const openLink = (event: MouseEvent) => {
    const link = event.target instanceof Element && event.target.closest('a');
    if (!link) return;
    event.preventDefault();
    onLink(link.getAttribute('href') ?? '');
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the links inside are what is tapped
    // biome-ignore lint/a11y/useKeyWithClickEvents: a link that is entered clicks by itself
    <div
      onClick={openLink}
      className={`html-text ${className}`}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: it has just been cleaned
      dangerouslySetInnerHTML={{ __html: safe }}
    />
  );
}
