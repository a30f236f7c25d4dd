/**
 * Once the first screen stands, so that the first sheet opens as fast as every other, and a line that then
 * dies leaves nobody without a message or a way back.
 */
export const preloadOverlays = async () => {
  await import('../Toast/Message');
  await import('../Sheet/Sheet');
  await import('../ConfirmDialog/ConfirmDialog');
  await import('../LoadingOverlay/WayBack');
};
