import DOMPurify from 'dompurify';
import type { MouseEvent } from 'react';
import { directionOf } from '@/lib/text/directionOf';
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
function withoutColours(content: Element): string {
  for (const { style } of content.querySelectorAll<HTMLElement>('[style]')) {
    style.removeProperty('color');
    style.removeProperty('background-color');
  }
  return content.innerHTML;
}

/** Notices and messages, in the app's own type and colours. */
export function HtmlText({ html, onLink, className = '' }: HtmlTextProps) {
  const safe = DOMPurify.sanitize(html, {
    RETURN_DOM: true,
    USE_PROFILES: { html: true },
    ALLOWED_URI_REGEXP: ADDRESSES,
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea'],
    FORBID_ATTR: ['color', 'bgcolor'],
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
      dir={directionOf(safe?.textContent ?? '')}
      onClick={openLink}
      className={`html-text ${className}`}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: it has just been cleaned
      dangerouslySetInnerHTML={{ __html: safe ? withoutColours(safe) : '' }}
    />
  );
}
