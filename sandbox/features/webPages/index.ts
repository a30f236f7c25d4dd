import { readFileSync } from 'node:fs';
import { escapeForHtml } from '../../http/escapeForHtml';
import { refusals } from '../../http/refusals';
import { type Call, forSignedIn, get, RawResponse, Redirect } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { findActivity } from '../rewards/activities';
import { ACTIVITIES, ARTICLES, type BilingualText } from './texts';

const readPageFile = (name: string) =>
  readFileSync(new URL(`pages/${name}`, import.meta.url), 'utf8');

const bilingualElement = (tag: string, [en, zh]: BilingualText) =>
  `<${tag} data-zh="${escapeForHtml(zh)}">${escapeForHtml(en)}</${tag}>`;

/** Returns a page of the exchange's website. */
const page = (title: BilingualText, body: string) =>
  new RawResponse(
    'text/html; charset=utf-8',
    `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
    <title>${escapeForHtml(title[0])}</title><link rel="icon" href="data:,"><link rel="stylesheet" href="/web/site.css">
    <script src="/web/bridge.js"></script>${bilingualElement('h1', title)}${body}<script src="/web/site.js"></script>`,
    { isPrivate: true },
  );

function article({ params }: Call) {
  const found = ARTICLES[params.name ?? ''];
  if (!found) throw refusals.notFound();
  const parts = found.parts.map(
    ([heading, body]) => bilingualElement('h2', heading) + bilingualElement('p', body),
  );
  const [other] = Object.keys(ARTICLES).filter((name) => name !== params.name);
  const otherTitle = ARTICLES[other ?? '']?.title ?? found.title;
  return page(
    found.title,
    `${parts.join('')}<p><a href="${other}">${bilingualElement('span', otherTitle)}</a></p>`,
  );
}

const activityCards = () =>
  ACTIVITIES.map(
    ([title, body, link]) =>
      `<a class="card" href="#" onclick="callApp('navAppPage', { page: '${link}' }); return false">${bilingualElement('b', title)}${bilingualElement('p', body)}</a>`,
  ).join('');

const activities = () => page(['Activity centre', '活动中心'], activityCards());

/**
 * Returns the page of an activity. The ID is in the path or in the query, depending on the form of
 * the URL.
 */
function activity({ exchange, params, query }: Call) {
  const found = findActivity(exchange, params.id ?? query.activityId ?? query.id ?? '');
  if (!found) throw refusals.notFound();
  const { en, zh } = found.title;
  const [from, to] = [found.activityStartTime, found.activityEndTime].map((time) =>
    new Date(time).toISOString().slice(0, 16).replace('T', ' '),
  );
  const times = bilingualElement('p', [`From ${from} to ${to} (UTC)`, `${from} 至 ${to}（UTC）`]);
  return page([en, zh], `<div class="card">${times}</div>`);
}

const ACTIVITY_PATH = /^benefits\/activity-center\/(.+)$/;

function benefits(call: Call) {
  const [, id] = ACTIVITY_PATH.exec(call.query.redirect ?? '') ?? [];
  if (id) return activity({ ...call, params: { id: decodeURIComponent(id) } });
  return page(
    ['Benefits', '福利中心'],
    `<div class="card"><b id="user">…</b></div>${activityCards()}`,
  );
}

/** Page behind the link with which users share a red packet. */
function redPacket({ headers, query }: Call) {
  const app = String(headers.host).replace(/^www\./, '');
  const link = `http://${app}/assets/red-packet?code=${encodeURIComponent(query.code ?? '')}`;
  const body = `<div class="card"><b>${escapeForHtml(query.code ?? '')}</b></div>`;
  return page(
    ['A red packet for you', '送您一个红包'],
    `${body}<p><a href="${escapeForHtml(link)}">${bilingualElement('span', ['Claim it in the app', '在应用中领取'])}</a></p>`,
  );
}

/** Page that can make every call to the app, for testing changes to the bridge. */
const calls = () => page(['Calls to the app', '调用应用'], readPageFile('calls.html'));

/**
 * Page to which the sellers of coins redirect after a purchase. The app closes its web view before
 * this page opens, so it is only shown in a browser tab.
 */
const purchaseEnd = () =>
  page(
    ['Back to Tembix', '返回 Tembix'],
    bilingualElement('p', [
      'You can close this page. Your orders in the app show how your purchase gets on.',
      '您可以关闭此页面，并在应用的订单记录中查看购买进度。',
    ]),
  );

const script = (name: string) => () =>
  new RawResponse('text/javascript; charset=utf-8', readPageFile(name));

const attackUrl = ({ headers }: Call) =>
  `http://${String(headers.host).replace(/^[a-z]+\./, 'stranger.')}/web/attack`;

export const webPages: SandboxFeature = {
  routes: [
    get('/:edition/cms/:name', article),
    get('/:edition/native-app', benefits),
    get('/:edition/activity-center', activities),
    get('/:edition/activity/trading-contest', activity),
    get('/activity/:edition/activity-detail/:id', activity),
    get('/:edition/dorn-vale', activity),
    get('/credit-card', purchaseEnd),
    get('/assets/red-packet', redPacket),
    get('/web/calls', calls),
    get('/web/bridge.js', script('bridge.js')),
    get('/web/site.js', script('site.js')),
    get(
      '/web/site.css',
      () => new RawResponse('text/css; charset=utf-8', readPageFile('site.css')),
    ),
    forSignedIn('GET', '/web/who', ({ account }) => ({ name: account.nickName })),
    // Attacks by another site: on its own page, in a frame on one of our pages, and through a
    // redirect from there.
    get('/web/attack', () => page(['Free coins', '免费领币'], readPageFile('attack.html'))),
    get('/web/framed-attack', (call) =>
      page(['Our partners', '合作伙伴'], `<iframe src="${attackUrl(call)}"></iframe>`),
    ),
    get('/web/redirect', (call) => new Redirect(attackUrl(call))),
  ],
};
