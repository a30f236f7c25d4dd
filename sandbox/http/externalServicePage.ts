import { escapeForHtml } from './escapeForHtml';
import { badParameter, textField } from './readBody';
import { RawResponse } from './route';

/** Reads the URL to which the service redirects the user at the end. */
export function readReturnUrl(fields: Record<string, unknown>, name: string): string {
  const url = textField(fields, name);
  if (!/^https?:\/\//.test(url)) throw badParameter(name);
  return url;
}

/** Returns a page that stands in for an external service. Each choice is a link. */
export const externalServicePage = (
  title: string,
  text: string,
  choices: readonly (readonly [text: string, url: string])[],
) =>
  new RawResponse(
    'text/html; charset=utf-8',
    `<!doctype html><meta name="viewport" content="width=device-width"><title>${escapeForHtml(title)}</title>
    <style>body{font:16px sans-serif;margin:32px;color-scheme:light dark}a{display:block;padding:12px;border:1px solid #8888;border-radius:10px;color:inherit;text-decoration:none}</style>
    <h1>${escapeForHtml(title)}</h1><p>This page stands in for the real service.</p>${text && `<p>${escapeForHtml(text)}</p>`}
    ${choices.map(([name, url]) => `<p><a href="${escapeForHtml(url)}">${escapeForHtml(name)}</a></p>`).join('')}`,
    { isPrivate: true },
  );
