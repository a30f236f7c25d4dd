import { join } from 'node:path';
import type { Plugin, ViteDevServer } from 'vite';
import { isTextFile, joinTexts, readTextFiles, type TextFile } from './readTextFiles.ts';

const INDEX = 'virtual:texts';
const TRADITIONAL = 'zh-Hant';

/** Traditional Chinese follows from the simplified texts; its own files hold what differs. */
async function traditionalTexts(files: readonly TextFile[]): Promise<Record<string, string>> {
  const { Converter } = await import('opencc-js/cn2t');
  const convert = Converter({ from: 'cn', to: 'tw' });
  const converted = Object.entries(joinTexts(files, 'zh')).map(([key, text]) => [
    key,
    convert(text).replaceAll('臺', '台'),
  ]);
  return { ...Object.fromEntries(converted), ...joinTexts(files, TRADITIONAL) };
}

/** Joins the text files into one module a language, which the app loads when it needs it. */
export function textPacks(): Plugin {
  let sources = '';

  function reloadOnChange(server: ViteDevServer, path: string) {
    if (!isTextFile(path)) return;
    for (const module of server.moduleGraph.idToModuleMap.values()) {
      if (module.id?.startsWith(`\0${INDEX}`)) server.moduleGraph.invalidateModule(module);
    }
    server.ws.send({ type: 'full-reload' });
  }

  return {
    name: 'text-packs',
    configResolved({ root }) {
      sources = join(root, 'src');
    },
    configureServer(server) {
      for (const event of ['add', 'change', 'unlink'] as const) {
        server.watcher.on(event, (path) => reloadOnChange(server, path));
      }
    },
    resolveId: (id) => (id.startsWith(INDEX) ? `\0${id}` : null),
    async load(id) {
      if (!id.startsWith(`\0${INDEX}`)) return null;
      const files = readTextFiles(sources);
      const language = id.slice(INDEX.length + 2);
      if (!language) {
        const languages = new Set([...files.map((file) => file.language), TRADITIONAL]);
        const loaders = [...languages].map((name) => `'${name}': () => import('${INDEX}/${name}')`);
        return `export const builtInTexts = { ${loaders.join(', ')} };`;
      }
      const texts =
        language === TRADITIONAL ? await traditionalTexts(files) : joinTexts(files, language);
      // As one string the browser reads it several times faster than as script.
      return `export default JSON.parse(${JSON.stringify(JSON.stringify(texts))});`;
    },
  };
}
