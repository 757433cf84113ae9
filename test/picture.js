// Transforms an imported picture as the browser build does: into its address and size.
const { basename } = require('node:path');

module.exports = {
  process: (_, file) => ({
    code: `module.exports = ${JSON.stringify({ uri: `/assets/${basename(file)}`, width: 10, height: 10 })};`,
  }),
  getCacheKey: (_, file) => file,
};
