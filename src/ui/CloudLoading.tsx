import moving from '../image/cloud-moving.gif';
import still from '../image/cloud-network.png';
import { motionReduced } from '../platform/motion';
import { Picture } from './Picture';

/** The animated cloud shown while the app waits for an answer. */
export const CloudLoading = () => (
  <Picture source={motionReduced() ? still : moving} label="加载中" style={size} />
);

const size = { width: 100, height: 100 };
