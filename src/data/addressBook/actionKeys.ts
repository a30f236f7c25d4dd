/**
 * Returns the key for an action that changes addresses. It contains the IDs of all of them, so that
 * the user can stop trusting one address without waiting for a change to another. New addresses
 * have no ID yet, so the address itself is used.
 */
export const addressActionKey = (...ids: readonly string[]) => ['address', ...ids].join(' ');

/**
 * Returns a function that checks whether the action with a key changes this address, alone or
 * together with others.
 */
export const changesAddress = (id: string) => (key: string) => {
  const [kind, ...ids] = key.split(' ');
  return kind === 'address' && ids.includes(id);
};

export const payeeActionKey = (id: string) => `payee ${id}`;

/** Recent addresses and payees have their own IDs, which can be equal to those of saved ones. */
export const recentAddressActionKey = (id: string) => `recent address ${id}`;
export const recentPayeeActionKey = (id: string) => `recent payee ${id}`;
