/**
 * Each entry waits only for what changes it, so that ending the trust in one never waits for another.
 * Several that are deleted together are all named. New ones go by their address, or name.
 */
export const addressKey = (...ids: readonly string[]) => ['address', ...ids].join(' ');

/** Whether it changes this address, be it together with others. */
export const changesAddress = (id: string) => (key: string) => {
  const [kind, ...ids] = key.split(' ');
  return kind === 'address' && ids.includes(id);
};

export const payeeKey = (id: string) => `payee ${id}`;

/** Those that were paid lately are other lists, whose ids count by themselves. */
export const recentAddressKey = (id: string) => `recent address ${id}`;
export const recentPayeeKey = (id: string) => `recent payee ${id}`;
