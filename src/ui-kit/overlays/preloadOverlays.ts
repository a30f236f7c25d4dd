/** Once the first screen stands, so that the first sheet opens as fast as every other. */
export const preloadOverlays = async () => {
  await import('../Sheet/Sheet');
  await import('../ConfirmDialog/ConfirmDialog');
};
