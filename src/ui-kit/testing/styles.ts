import '../styles.css';

/** For tests that measure texts: those grow or shrink when their font arrives. */
await Promise.all(Array.from(document.fonts, (face) => face.load()));
