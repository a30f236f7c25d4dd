/** How every kind of change is found again: needed after a restart in the middle of one. */
export const lookUps = import.meta.glob('/src/{data,views,features}/**/*.lookUp.ts', {
  eager: true,
});
