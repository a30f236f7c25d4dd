import DOMPurify from 'dompurify';
import type { MouseEvent } from 'react';
import { textDirectionOf } from '@/lib/text/textDirectionOf';
import './html.css';

interface HtmlTextProps {
  /** HTML from the exchange. Only text, links, pictures and layout are displayed. */
  html: string;
  /** Called with the URL of a tapped link. */
  onLink: (url: string) => void;
  className?: string;
}

/**
 * Matches the URLs that links may have: relative ones, and those with a listed scheme. `tembix:`
 * opens pages of the app, so `onLink` has to check what a URL may do.
 */
const ALLOWED_URLS =
  /^(?:(?:https?|tembix|external|mailto|tel):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i;

/** Removes colours. They were chosen for a white page, and could be unreadable on a dark one. */
function withoutColours(content: Element): string {
  for (const { style } of content.querySelectorAll<HTMLElement>('[style]')) {
    style.removeProperty('color');
    style.removeProperty('background-color');
  }
  return content.innerHTML;
}

/** Notice or message in HTML, in the fonts and colours of the app. */
export function HtmlText({ html, onLink, className = '' }: HtmlTextProps) {
  const safe = DOMPurify.sanitize(html, {
    RETURN_DOM: true,
    USE_PROFILES: { html: true },
    ALLOWED_URI_REGEXP: ALLOWED_URLS,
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
    // biome-ignore lint/a11y/noStaticElementInteractions: only the links inside react to taps
    // biome-ignore lint/a11y/useKeyWithClickEvents: Enter on a link triggers a click
    <div
      dir={textDirectionOf(safe?.textContent ?? '')}
      onClick={openLink}
      className={`html-text ${className}`}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the HTML is sanitized above
      dangerouslySetInnerHTML={{ __html: safe ? withoutColours(safe) : '' }}
    />
  );
}
