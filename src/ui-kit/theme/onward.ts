/** Which way pixels count towards the end of a line: 1 to the right; -1 where people read from there. */
export const onward = () => (document.dir === 'rtl' ? -1 : 1);
