import { readFileSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { ensureChromium } from './scripts/chromium.mjs';
const [out, ...names] = process.argv.slice(2);
const b = await chromium.launch({ executablePath: ensureChromium() });
const p = await b.newPage({ viewport: { width: names.length * 400, height: 844 }, deviceScaleFactor: 1.25 });
await p.setContent(`<body style="margin:0;background:#777;display:flex;gap:10px">${names.map((n) => `<img style="width:390px" src="data:image/png;base64,${readFileSync(`/tmp/earnspec/${n}.png`).toString('base64')}">`).join('')}`);
await p.screenshot({ path: `/tmp/earnspec/${out}.png` });
await b.close();
