/**
 * Returns whether the server has a newer build, which may lack files that this page hasn't loaded
 * yet. Compares the first script on the start page: its name changes with each build.
 */
export async function hasNewerBuild(): Promise<boolean> {
  const response = await fetch('/', { cache: 'no-cache' });
  const [, script] = /type="module".+?src="(\/assets\/.+?)"/.exec(await response.text()) ?? [];
  return !!script && !document.querySelector(`[src="${script}"]`);
}
