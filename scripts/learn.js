// Learns what members' words mean. Run by hand after a change of service/content/sayings.json or host.json:
// node scripts/learn.js
require('tsx/cjs');
require('../service/agent/talk/learned.ts').relearn();
