export { StandIn as default } from '../ui/StandIn';
