import { testMachine } from '#test/machines/testMachine';

testMachine(933);
