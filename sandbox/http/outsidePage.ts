import { escaped } from './escaped';
import { badParameter, textField } from './readBody';
import { Content } from './route';

/** Where the service leads back to when it is done. */
export function returnAddress(fields: Record<string, unknown>, name: string): string {
  const address = textField(fields, name);
  if (!/^https?:\/\//.test(address)) throw badParameter(name);
  return address;
}

/** A page of a service that can't be reached from here; each choice leads to an address. */
export const outsidePage = (
  title: string,
  text: string,
  choices: readonly (readonly [text: string, address: string])[],
) =>
  new Content(
    'text/html; charset=utf-8',
    `<!doctype html><meta name="viewport" content="width=device-width"><title>${escaped(title)}</title>
    <style>body{font:16px sans-serif;margin:32px;color-scheme:light dark}a{display:block;padding:12px;border:1px solid #8888;border-radius:10px;color:inherit;text-decoration:none}</style>
    <h1>${escaped(title)}</h1><p>This page stands in for the real service.</p>${text && `<p>${escaped(text)}</p>`}
    ${choices.map(([name, address]) => `<p><a href="${escaped(address)}">${escaped(name)}</a></p>`).join('')}`,
    true,
  );
