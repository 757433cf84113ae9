// npm start: builds the app and runs it with the local service.
const { fail, install, needPort } = require('./setup');

async function start() {
  const port = Number(process.env.PORT || 8080);
  await needPort(port, 'choose another: PORT=8081 npm start');
  await install();
  const app = await require('./build').prepare();
  require('tsx/cjs');
  const service = require('../service/main.ts');
  await service.start({ port, host: '127.0.0.1', app });
}

start().catch(fail);
