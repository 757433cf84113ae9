// What the browser build makes of an imported picture: its address and size.
const { basename } = require('node:path');

module.exports = {
  process: (_, file) => ({
    code: `module.exports = ${JSON.stringify({ uri: `/assets/${basename(file)}`, width: 10, height: 10 })};`,
  }),
  getCacheKey: (_, file) => file,
};
