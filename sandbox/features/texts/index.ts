import { createHash } from 'node:crypto';
import type { Exchange } from '../../Exchange';
import { badParameter, integerField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { get, post, RawResponse, type Route } from '../../http/route';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';

interface TextPack {
  language: string;
  version: number;
  file: string;
}

const SCENARIO = 'new texts';
const published = new WeakMap<Exchange, TextPack>();

const packOf = (exchange: Exchange) =>
  exchange.scenario === SCENARIO ? (published.get(exchange) ?? null) : null;

/** Texts of the app that the exchange publishes between two releases. */
const routes: readonly Route[] = [
  post('/operations/api/app/language/download', ({ exchange, body, headers }) => {
    const { languageList } = body;
    if (!Array.isArray(languageList) || languageList.length === 0)
      throw badParameter('languageList');
    const pack = packOf(exchange);
    if (!pack || !languageList.includes(pack.language)) return [];
    return [
      {
        version: pack.version,
        language: pack.language,
        fileUrl: `http://${headers.host}/operations/texts/${pack.language}_${pack.version}.arb`,
        hashCode: createHash('md5').update(pack.file).digest('hex'),
      },
    ];
  }),
  get('/operations/texts/:name', ({ exchange, params }) => {
    const pack = packOf(exchange);
    if (!pack || params.name !== `${pack.language}_${pack.version}.arb`) {
      throw refusals.notFound();
    }
    return new RawResponse('application/json', pack.file);
  }),
];

const scenarios: readonly Scenario[] = [
  {
    name: SCENARIO,
    about:
      'Publishes new texts: { "language": "en_US", "version": 2, "texts": { "common_cancel": "Never mind" } }.',
    begin(exchange, options) {
      const language = textField({ language: 'en_US', ...options }, 'language');
      const texts = { '@@locale': language, ...(options.texts as object | undefined) };
      const version = integerField(options, 'version', 2);
      published.set(exchange, { language, version, file: JSON.stringify(texts) });
    },
  },
];

export const texts: SandboxFeature = { routes, scenarios };
