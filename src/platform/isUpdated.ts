/**
 * Whether the server has another build by now: it may lack what this page hasn't loaded yet. Its page names
 * the first script, which has another name in each build.
 */
export async function isUpdated(): Promise<boolean> {
  const response = await fetch('/', { cache: 'no-cache' });
  const [, script] = /type="module".+?src="(\/assets\/.+?)"/.exec(await response.text()) ?? [];
  return !!script && !document.querySelector(`[src="${script}"]`);
}
