// Transforms an imported picture as the phone's bundler does: into an entry of the asset registry.
const { readFileSync } = require('node:fs');
const { dirname, extname, basename, relative, join } = require('node:path');
const { getImageDimensions } = require('metro/private/lib/imageSize');

const root = join(__dirname, '../../..');

module.exports = {
  process(_, file) {
    const type = extname(file).slice(1);
    // For art/icons/logo.png under the root, the record gets the location /assets/art/icons, the
    // name logo and the type png.
    const record = {
      __packager_asset: true,
      httpServerLocation: `/assets/${relative(root, dirname(file))}`,
      ...getImageDimensions(type, readFileSync(file), file),
      scales: [1],
      name: basename(file, `.${type}`),
      type,
      hash: 'same',
    };
    const registry = '@react-native/assets-registry/registry';
    // The generated module exports what registerAsset returns, so code that imports a picture gets
    // its entry in React Native's registry and not the record itself.
    return { code: `module.exports = require('${registry}').registerAsset(${JSON.stringify(record)});` };
  },
  getCacheKey: (_, file) => file,
};
