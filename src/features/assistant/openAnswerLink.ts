import { tryParseUrl } from '@/lib/text/tryParseUrl';
import { openExternalLink } from '@/platform/externalLink';

/**
 * Opens a link in an answer of the assistant, but only if it leads to a web page outside the app.
 * The app's own pages can move money, and an attacker may have influenced the answer (prompt
 * injection).
 */
export function openAnswerLink(href: string) {
  const url = tryParseUrl(href);
  const isWebPage =
    url !== null && /^https?:$/.test(url.protocol) && url.origin !== location.origin;
  if (isWebPage) void openExternalLink(url.href);
}
