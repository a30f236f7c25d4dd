import { onlineManager } from '@tanstack/react-query';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { DAY } from '@/lib/dates';
import '../styles.css';
import { Picture } from './Picture';
import disc from './samples/disc.riv?url';
import pulse from './samples/pulse.json?url';

const SVG = '<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"/>';
/** Contains line breaks, as some pictures from the exchange do. */
const INLINE_PICTURE = `data:image/svg+xml;base64,${btoa(SVG).replace(/.{20}/g, '$&\n ')}`;
const webUrl = (name: string) => `https://pictures.test/${name}`;
const svgResponse = (headers = {}) =>
  new Response(SVG, { headers: { 'content-type': 'image/svg+xml', ...headers } });

/** Names of the pictures that were requested from the web. */
let requested: string[];
let isDown: boolean;

beforeEach(() => {
  requested = [];
  isDown = false;
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation(async (url, options) => {
    const [, name] = /pictures\.test\/(.*)/.exec(String(url)) ?? [];
    if (!name) return fetch(url, options);
    requested.push(name);
    options?.signal?.throwIfAborted();
    if (isDown) return new Response('', { status: 502 });
    return svgResponse(name.endsWith('.svg') ? { 'content-type': 'text/plain' } : {});
  });
});

afterEach(async () => {
  vi.restoreAllMocks();
  await caches.delete('coinCache');
});

test('caches pictures from the web, and loads them again when they have expired', async () => {
  const store = await caches.open('coinCache');
  await store.put(webUrl('kept'), svgResponse({ 'x-kept-at': String(Date.now() - 179 * DAY) }));
  await store.put(webUrl('old'), svgResponse({ 'x-kept-at': String(Date.now() - 181 * DAY) }));
  const { container } = await render(
    <>
      <Picture source={webUrl('kept')} store="coin" size={24} />
      <Picture source={webUrl('old')} store="coin" size={24} />
      <Picture source={webUrl('new')} store="coin" size={24} />
      <Picture source={webUrl('new')} store="coin" size={24} />
    </>,
  );
  await expect.poll(() => container.querySelectorAll('img[src^="blob:"]').length).toBe(4);
  expect(requested.sort()).toEqual(['new', 'old']);
  const cached = await store.match(webUrl('new'));
  expect(Number(cached?.headers.get('x-kept-at'))).toBeGreaterThan(Date.now() - DAY);
});

test('displays an SVG picture even if its server sends another content type', async () => {
  const { container } = await render(
    <Picture source={webUrl('text.svg')} store="coin" size={24} />,
  );
  await expect.poll(() => container.querySelector('img[src^="blob:"]')?.clientWidth).toBe(24);
  await expect.poll(() => container.querySelector('img')?.naturalWidth).toBe(8);
});

test("deletes a cached picture that can't be displayed, and releases its memory", async () => {
  const store = await caches.open('avatarCache');
  const headers = { 'content-type': 'image/png', 'x-kept-at': String(Date.now()) };
  await store.put(webUrl('broken'), new Response('broken', { headers }));
  const create = vi.spyOn(URL, 'createObjectURL');
  const revoke = vi.spyOn(URL, 'revokeObjectURL');
  const { getByText } = await render(
    <Picture source={webUrl('broken')} store="avatar" missing="none" />,
  );
  await expect.element(getByText('none')).toBeVisible();
  await expect.poll(() => store.match(webUrl('broken'))).toBeUndefined();
  expect(revoke).toHaveBeenCalledWith(create.mock.results[0]?.value);
});

test('still caches pictures after one has timed out', async () => {
  vi.spyOn(AbortSignal, 'timeout').mockReturnValueOnce(AbortSignal.abort());
  await render(<Picture source={webUrl('slow')} store="coin" size={24} />);
  await expect.poll(() => requested).toEqual(['slow']);
  const { container } = await render(<Picture source={webUrl('next')} store="coin" size={24} />);
  await expect.poll(() => container.querySelector('img[src^="blob:"]')).not.toBeNull();
});

test.each([
  ['the network', () => window.dispatchEvent(new Event('online'))],
  [
    'the exchange',
    () => {
      onlineManager.setOnline(false);
      onlineManager.setOnline(true);
    },
  ],
])(
  'shows the fallback for a picture that fails to load, and retries when %s is back',
  async (connection, reconnect) => {
    isDown = true;
    const missing = <i>none</i>;
    const { container, getByText } = await render(
      <>
        <Picture source={webUrl('moving.json')} fallback={INLINE_PICTURE} />
        {/* Needs a URL of its own in each case, as the picture stays cached. */}
        <Picture
          source={webUrl(connection)}
          fallback="data:image/png;base64,broken"
          missing={missing}
        />
        <Picture source="" fallback={INLINE_PICTURE} missing={missing} />
      </>,
    );
    await expect.poll(() => getByText('none').elements().length).toBe(2);
    await expect.poll(() => container.querySelector('img')?.naturalWidth).toBe(8);

    isDown = false;
    reconnect();
    await expect.poll(() => getByText('none').elements().length).toBe(1);
    await expect.poll(() => container.querySelector('img[src^="blob:"]')).not.toBeNull();
  },
);

test('plays Lottie and Rive animations', async () => {
  const { container, getByText } = await render(
    <>
      <Picture source={pulse} size={40} missing="broken" />
      <Picture source={disc} size={40} missing="broken" />
    </>,
  );
  await expect.poll(() => container.querySelector('svg path')).not.toBeNull();
  const middle = () =>
    container.querySelector('canvas')?.getContext('2d')?.getImageData(20, 20, 1, 1).data;
  await expect.poll(() => [...(middle() ?? [])]).toEqual([40, 210, 229, 255]);
  expect(getByText('broken').elements()).toEqual([]);
});
